/*
 * Paints a described screen into a PNG, and lays out a folder's pictures as such screens with
 * their names below. PaintScreen scales the pen once, so that items are given in the screen's
 * units, and hands them in order to ScreenPainter, where later ones cover earlier ones. A board is
 * broken down into picture items that go through Paint again. Pictures come from the Gallery,
 * which has to outlive the painter. ContactSheet only describes its screens; drawing them is left
 * to PaintScreen.
 */
#include "atlas/Screen.h"

#include <fmt/core.h>

#include <algorithm>
#include <cmath>
#include <map>
#include <numbers>

namespace fs = std::filesystem;

namespace {

// The first character is skipped and the rest read as hexadecimal: "#ff8000" gives red 1, green
// 128 / 255 and blue 0.
void SetColor(cairo_t* pen, const std::string& color, double opacity = 1) {
    unsigned value = static_cast<unsigned>(std::stoul(color.substr(1), nullptr, 16));
    cairo_set_source_rgba(pen, (value >> 16) / 255.0, (value >> 8 & 255) / 255.0, (value & 255) / 255.0, opacity);
}

class ScreenPainter {
public:
    ScreenPainter(Gallery& gallery, cairo_t* pen) : _gallery(gallery), _pen(pen) {}

    // An item may have a board, a picture and a text at once; they are painted in this order, the
    // text on top.
    void Paint(const ScreenItem& item) {
        if (!item.board.empty()) Board(item);
        if (!item.picture.empty()) {
            const Picture& picture = _gallery.Find(item.picture);
            // Without a size the picture gets that of its drawing: 200 pixels at scale 2 are 100
            // units.
            double width = item.size.empty() ? picture.width / picture.scale : item.size.at(0);
            double height = item.size.empty() ? picture.height / picture.scale : item.size.at(1);
            cairo_save(_pen);
            // The item's position is where the pivot lands, and the turn goes round it. The pivot
            // counts from below but cairo's y runs down: with pivot 0.25 and height 100 the
            // picture moves up by 75.
            cairo_translate(_pen, item.at.at(0), item.at.at(1));
            cairo_rotate(_pen, item.turn * std::numbers::pi / 180);
            cairo_translate(_pen, -picture.settings.pivot[0] * width, (picture.settings.pivot[1] - 1) * height);
            Draw(picture, width, height, item.opacity);
            cairo_restore(_pen);
        }
        if (!item.text.empty()) Text(item);
        // An item with none of the three is a wash of colour over the whole surface, whatever its
        // position and size.
        if (item.board.empty() && item.picture.empty() && item.text.empty()) {
            SetColor(_pen, item.color, item.opacity);
            cairo_paint(_pen);
        }
    }

private:
    // Fills a rectangle at the origin; what lies between the borders is stretched.
    void Draw(const Picture& picture, double width, double height, double opacity) {
        auto& border = picture.settings.border;
        double scale = picture.scale;
        // Borders are in units, so they are scaled for the source but not for the target. A
        // picture 100 pixels wide at scale 2 with side borders of 10 is cut at 0, 20, 80, 100;
        // drawn 200 wide, these go to 0, 10, 190, 200. In y the top border, border[3], comes
        // first.
        double fromX[] = {0, border[0] * scale, picture.width - border[2] * scale, double(picture.width)};
        double fromY[] = {0, border[3] * scale, picture.height - border[1] * scale, double(picture.height)};
        double toX[] = {0, border[0], width - border[2], width}, toY[] = {0, border[3], height - border[1], height};
        for (size_t row = 0; row < 3; ++row)
            for (size_t column = 0; column < 3; ++column) {
                double w = fromX[column + 1] - fromX[column], h = fromY[row + 1] - fromY[row];
                double toW = toX[column + 1] - toX[column], toH = toY[row + 1] - toY[row];
                // A border of 0 gives an empty strip, and the scaling below would divide by its
                // size. The target's middle is negative when the borders need more room than there
                // is.
                if (w <= 0 || h <= 0 || toW <= 0 || toH <= 0) continue;
                // The part is a surface of its own, so that padding repeats its own edge and not
                // pixels of the part beside it.
                Surface part(cairo_surface_create_for_rectangle(picture.pixels.get(), fromX[column], fromY[row], w, h));
                cairo_save(_pen);
                cairo_translate(_pen, toX[column], toY[row]);
                // The rectangle is added before the scaling, so it stays in target units; as the
                // clip it holds back the padded source, which has no end.
                cairo_rectangle(_pen, 0, 0, toW, toH);
                cairo_scale(_pen, toW / w, toH / h);
                cairo_set_source_surface(_pen, part.get(), 0, 0);
                cairo_pattern_set_extend(cairo_get_source(_pen), CAIRO_EXTEND_PAD);
                cairo_set_antialias(_pen, CAIRO_ANTIALIAS_NONE);  // or neighbours show a seam
                cairo_clip(_pen);
                cairo_paint_with_alpha(_pen, opacity);
                cairo_restore(_pen);
            }
    }

    void Text(const ScreenItem& item) {
        cairo_save(_pen);
        cairo_select_font_face(_pen, "Nunito", CAIRO_FONT_SLANT_NORMAL, CAIRO_FONT_WEIGHT_BOLD);
        // The last number counts, so a text can do with one: {15} is a font size of 15.
        double size = item.size.empty() ? 48 : item.size.back();
        cairo_set_font_size(_pen, size);
        cairo_text_extents_t extents;
        cairo_text_extents(_pen, item.text.c_str(), &extents);
        // Centres the inked width on the position. The baseline lies about a third of the size
        // lower, which puts capitals roughly in the middle: 17 units for size 50.
        cairo_move_to(_pen, item.at.at(0) - extents.x_bearing - extents.width / 2, item.at.at(1) + size * 0.34);
        cairo_text_path(_pen, item.text.c_str());
        cairo_set_line_join(_pen, CAIRO_LINE_JOIN_ROUND);
        if (!item.outline.empty()) {
            SetColor(_pen, item.outline);
            // Half of this line falls inside the letters and is painted over by the fill, so at
            // size 50 about 5 of the 10 units show around them.
            cairo_set_line_width(_pen, size * 0.2);
            cairo_stroke_preserve(_pen);
        }
        SetColor(_pen, item.color, item.opacity);
        // A thin line in the text's own colour makes the letters slightly bolder.
        cairo_set_line_width(_pen, size * 0.04);
        cairo_fill_preserve(_pen);
        cairo_stroke(_pen);
        cairo_restore(_pen);
    }

    // The item's position is the upper left corner of the grid. Rows may differ in length: what is
    // missing counts as a space, which means no cell.
    void Board(const ScreenItem& item) {
        static const std::map<char, std::string> tiles{{'p', "purple"}, {'o', "orange"}, {'r', "red"},
                                                       {'y', "yellow"}, {'b', "blue"},   {'g', "green"},
                                                       {'v', "violet"}, {'l', "lime"},   {'t', "teal"}};
        double cell = item.size.empty() ? 115 : item.size[0];
        int rows = static_cast<int>(item.board.size()), columns = 0;
        for (auto& row : item.board) columns = std::max(columns, static_cast<int>(row.size()));
        auto at = [&](int row, int column) {
            bool inside = row >= 0 && row < rows && column >= 0 && column < int(item.board[size_t(row)].size());
            return inside ? item.board[size_t(row)][size_t(column)] : ' ';
        };
        auto put = [&](const std::string& name, double row, double column) {
            const Picture& picture = _gallery.Find("board/" + name);
            // A picture 112 units wide fills a cell exactly: at scale 2 it has 224 pixels, and 224
            // * 115 / 112 / 2 is 115. Larger ones reach over their cell in proportion.
            double scale = cell / 112 / picture.scale;
            Paint({.picture = "board/" + name,
                   .at = {item.at[0] + column * cell, item.at[1] + row * cell},
                   .size = {picture.width * scale, picture.height * scale}});
        };
        for (int row = 0; row < rows; ++row)
            for (int column = 0; column < columns; ++column)
                if (at(row, column) != ' ') put((row + column) % 2 ? "cellOdd" : "cellEven", row + .5, column + .5);
        // Goes over the corners between cells, one more than cells each way, so at() is asked for
        // rows and columns outside the board too.
        for (int row = 0; row <= rows; ++row)
            for (int column = 0; column <= columns; ++column) {
                // One bit for each cell that touches the corner: 1 upper left, 2 upper right, 4
                // lower left, 8 lower right. The upper left corner of a full board has just the
                // last, so it gets border8. At 0 there is no cell and at 15 no edge, so neither
                // gets a picture.
                int code = (at(row - 1, column - 1) != ' ') + 2 * (at(row - 1, column) != ' ') +
                           4 * (at(row, column - 1) != ' ') + 8 * (at(row, column) != ' ');
                if (code > 0 && code < 15) put(fmt::format("border{}", code), row, column);
            }
        for (int row = 0; row < rows; ++row)
            for (int column = 0; column < columns; ++column)
                if (auto tile = tiles.find(at(row, column)); tile != tiles.end())
                    put("simpleTile-" + tile->second, row + .5, column + .5);
    }

    Gallery& _gallery;
    cairo_t* _pen;
};

}  // namespace

void PaintScreen(const Screen& screen, Gallery& gallery, const fs::path& out, int width, bool grey) {
    // The width decides and the height follows: a screen of 1080 by 1920 at width 540 has scale
    // 0.5 and becomes 540 by 960.
    double scale = double(width) / screen.size.at(0);
    Surface pixels = MakeSurface(width, static_cast<int>(std::lround(screen.size.at(1) * scale)));
    Pen pen(cairo_create(pixels.get()));
    SetColor(pen.get(), screen.color);
    cairo_paint(pen.get());
    cairo_scale(pen.get(), scale, scale);
    ScreenPainter painter(gallery, pen.get());
    for (auto& item : screen.items) painter.Paint(item);
    if (grey) {
        // Takes the saturation of the grey source, which is none, and keeps the brightness of what
        // is there. It must come after the items.
        cairo_set_operator(pen.get(), CAIRO_OPERATOR_HSL_SATURATION);
        cairo_set_source_rgb(pen.get(), 0.5, 0.5, 0.5);
        cairo_paint(pen.get());
    }
    WritePng(pixels, out);
}

std::vector<Screen> ContactSheet(const std::string& folder, Gallery& gallery) {
    constexpr double gap = 16, label = 30;
    std::vector<Screen> screens;
    double x = gap, y = gap, rowHeight = 0;
    // Pointers, since a Picture owns its surface and can't be copied; they point into the
    // gallery's own list.
    std::vector<const Picture*> pictures;
    for (auto& picture : gallery.Folder(folder)) pictures.push_back(&picture);
    // Similar heights share a row, which wastes less room; equal ones keep their order by name.
    std::stable_sort(pictures.begin(), pictures.end(), [](auto a, auto b) { return a->height < b->height; });
    for (const Picture* each : pictures) {
        const Picture& picture = *each;
        double width = picture.width / picture.scale, height = picture.height / picture.scale;
        // At x = 900 a picture 170 wide would end at 1086 with its gap, so it starts a new row.
        if (x + width + gap > 1080) {
            x = gap;
            y += rowHeight + gap;
            rowHeight = 0;
        }
        // A picture too tall for a page stays where it is if it is in the first row, as a new page
        // would give it no more room.
        if (screens.empty() || (y + height + label > 1920 && y > gap)) {
            screens.emplace_back();
            y = gap;
        }
        auto& pivot = picture.settings.pivot;
        std::string path = folder + "/" + picture.name;
        // Paint puts the pivot at the position, so the pivot's offset is added to get the
        // picture's corner to x, y.
        screens.back().items.push_back({.picture = path, .at = {x + pivot[0] * width, y + (1 - pivot[1]) * height}});
        screens.back().items.push_back(
            {.text = picture.name, .at = {x + width / 2, y + height + label / 2}, .size = {15}, .color = "#ffffff"});
        // A long name may be wider than its picture; at an estimated 9.5 units a letter, 20
        // letters take 190.
        x += std::max(width, 9.5 * double(picture.name.size())) + gap;
        rowHeight = std::max(rowHeight, height + label);
    }
    return screens;
}
