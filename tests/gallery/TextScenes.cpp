/*
 * Draws the gallery's two pages of text: one for outlines, shadows, weights, sizes and tags, the
 * other for alignment, fitting and spacing. Both scenes go through Lay, which sets a text into a
 * box and paints it there. They keep one TextFormat and change it between calls, so a setting
 * holds for the lines that follow until it is changed or the whole format is replaced.
 */
#include "gallery/Gallery.h"

namespace gallery {
namespace {

using namespace engine;

// Lays the text out anew at each call. Set needs only the size of the box, and Draw then puts the
// result at the corner given by Min.
void Lay(Painter& painter, const char* text, const TextFormat& format, const TextMaterial& material, Rect box,
         Color color = {}) {
    Text written;
    written.Set(text, format, box.Size());
    written.Draw(painter, box.Min(), color, material);
}

const Scene styles{
    "text-styles", [](Painter& painter) {
        painter.Clear({0.35f, 0.62f, 0.68f, 1});
        TextMaterial chunky{.outlineThickness = 0.12f,
                            .outlineColor = {0.45f, 0.2f, 0.05f, 1},
                            .underlayOffset = {0, -0.08f},
                            .underlayDilate = 0.1f,
                            .underlayColor = {0.25f, 0.1f, 0, 1}};
        TextMaterial soft{.underlayOffset = {0.04f, -0.06f},
                          .underlayDilate = 0.02f,
                          .underlaySoftness = 0.08f,
                          .underlayColor = {0, 0, 0, 0.7f}};
        TextFormat format{.font = Font(), .size = 96};
        Lay(painter, "Zembrel", format, chunky, {0, 820, 540, 130}, {1, 0.85f, 0.35f, 1});
        format.size = 54;
        Lay(painter, "Победа!", format, chunky, {0, 730, 540, 80});
        Lay(painter, "Ещё 5 ходов", format, soft, {0, 650, 540, 80});
        Lay(painter, "∞ 24:59 ×3", format, {.outlineThickness = 0.06f}, {0, 570, 540, 80}, {0.6f, 1, 0.5f, 1});
        // The top of the next line. The loop lowers it by 1.4 times the size and uses the new
        // value as the box's lower edge: 540 - 16.8 = 523.2 for size 12, and 372 for size 40,
        // still above the row at 260.
        float y = 540;
        for (float size : {12.f, 16.f, 22.f, 30.f, 40.f}) {
            format.size = size;
            Lay(painter, "Плоды 128 / 300, Level 42", format, {.outlineThickness = 0.05f},
                {0, y -= size * 1.4f, 540, size * 1.4f});
        }
        format.size = 40;
        Lay(painter, "thin", format, {.faceDilate = -0.015f}, {20, 260, 160, 60});
        Lay(painter, "plain", format, {}, {190, 260, 160, 60});
        Lay(painter, "thick", format, {.faceDilate = 0.05f}, {360, 260, 160, 60});
        // The tags work here, while the lone "& <3" at the end is no tag and has to appear as
        // written.
        format.size = 26;
        Lay(painter,
            "<b>bold</b>, <i>italic</i>, <color=#ffe060>gold</color>, <size=150%>large</size>, <link=a>a link</link> "
            "& <3",
            format, {}, {20, 180, 500, 70});
        // From here on tags are plain letters, so the name shows its angle brackets.
        format.rich = false;
        Lay(painter, "<b>Вася</b> is a name", format, {}, {20, 130, 500, 50});
        format.size = 200;
        // At size 200 a line break would push letters out of the picture, so the text stays on one
        // line.
        format.wrap = false;
        Lay(painter, "Qж&", format, {.outlineThickness = 0.03f}, {20, -10, 500, 170}, {1, 1, 1, 1});
    }};

const Scene layout{
    "text-layout", [](Painter& painter) {
        painter.Clear({0.95f, 0.92f, 0.85f, 1});
        constexpr const char* story =
            "Кошка нашла старую карту и пошла вдоль моря, where the ruins are warm and the figs are ripe.";
        TextFormat format{.font = Font(), .size = 22};
        Color ink{0.25f, 0.2f, 0.2f, 1};
        float y = 790;
        for (Align across : {Align::Left, Align::Center, Align::Right}) {
            format.align = across;
            // Goes through both alignments in one loop. This relies on the values of the two enums
            // matching in order.
            format.verticalAlign = static_cast<VerticalAlign>(across);
            Rect box{20, y, 500, 130};
            painter.Box(box, {1, 1, 1, 1});
            Lay(painter, story, format, {}, box, ink);
            y -= 150;
        }
        // A fresh format, which also drops the alignment of the loop. The size may fall from 60 to
        // 10 until the text fits its box.
        format = {.font = Font(), .size = 60, .minSize = 10};
        for (Rect box : {Rect{20, 340, 500, 130}, Rect{20, 200, 200, 120}, Rect{240, 200, 280, 120},
                         Rect{20, 140, 240, 40}, Rect{280, 140, 60, 40}}) {
            painter.Box(box, {0.8f, 0.9f, 0.9f, 1});
            // The three tall boxes get the story, the two that are 40 high a single word; the one
            // 60 wide needs the strongest shrinking.
            Lay(painter, box.height > 50 ? story : "Продолжить", format, {}, box, ink);
        }
        format = {.font = Font(), .size = 20, .lineSpacing = 1.5f, .letterSpacing = 0.2f};
        Lay(painter, "wide lines\nи буквы", format, {}, {20, 20, 240, 100}, ink);
    }};

}  // namespace
}  // namespace gallery
