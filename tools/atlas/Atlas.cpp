#include "atlas/Atlas.h"

#include <fmt/core.h>
#include <librsvg/rsvg.h>
#include <stb/stb_image_write.h>
#include <stb/stb_rect_pack.h>
#include <unistd.h>

#include <algorithm>
#include <cstdlib>

#include "atlas/Picture.h"
#include "base/File.h"

namespace fs = std::filesystem;

namespace {

constexpr int atlasMargin =
    4;  // copies of a picture's edge around it, so that no neighbour shows when it is drawn small

struct AtlasItem {
    std::string name;
    int x = 0, y = 0, w = 0, h = 0;
    std::vector<float> pivot, border;
    FIELDS(name, x, y, w, h, pivot, border)
};
struct AtlasList {
    float pixelsPerUnit = 100;
    std::vector<AtlasItem> sprites;
    FIELDS(pixelsPerUnit, sprites)
};

// Everything that the pages depend on, in one number: also how they are drawn.
std::string Digest(const fs::path& folder) {
    std::vector<fs::path> files = Drawings(folder);
    for (const fs::path& file : {folder / "atlas.json", folder.parent_path() / "shared.svg",
                                 fs::path(ATLAS_SOURCES) / "Atlas.cpp", fs::path(ATLAS_SOURCES) / "Picture.cpp"})
        if (fs::exists(file)) files.push_back(file);
    std::hash<std::string> hash;
    size_t digest = hash(LIBRSVG_VERSION);
    for (auto& file : files)
        digest = digest * 1099511628211u ^ hash(file.filename().string() + '\n' + ReadDrawing(file));
    return fmt::format("{:016x}", digest);
}

// Places what fits on one page and returns its size; the others keep was_packed = 0. The page is no higher than needed,
// and its smaller copies, down to an eighth, are exact.
std::pair<int, int> Place(std::vector<stbrp_rect>& places, int largest) {
    for (int width = 64, height = 64;; (width <= height ? width : height) *= 2) {
        std::vector<stbrp_node> nodes(static_cast<size_t>(width));
        stbrp_context context;
        stbrp_init_target(&context, width, height, nodes.data(), width);
        bool all = stbrp_pack_rects(&context, places.data(), static_cast<int>(places.size()));
        if (all) {
            int top = 0;
            for (auto& place : places) top = std::max(top, place.y + place.h);
            return {width, (top + 7) / 8 * 8};
        }
        if (width >= largest && height >= largest) return {width, height};
    }
}

// The first one alone.
std::pair<int, int> PlaceFirst(std::vector<stbrp_rect>& places) {
    for (auto& place : places) place.was_packed = 0;
    places[0].x = places[0].y = 0;
    places[0].was_packed = 1;
    return {places[0].w, places[0].h};
}

// Draws a picture with its margin.
void Put(cairo_t* pen, const Picture& picture, int x, int y, int margin) {
    cairo_set_source_surface(pen, picture.pixels.get(), x, y);
    cairo_pattern_set_extend(cairo_get_source(pen), CAIRO_EXTEND_PAD);
    cairo_pattern_set_filter(cairo_get_source(pen), CAIRO_FILTER_NEAREST);
    cairo_rectangle(pen, x - margin, y - margin, picture.width + 2 * margin, picture.height + 2 * margin);
    cairo_fill(pen);
}

// As NAME.png, or as the far smaller NAME.jpg where every pixel of a large one is opaque.
void WritePicture(const Surface& pixels, const std::string& name) {
    const int width = cairo_image_surface_get_width(pixels.get()),
              height = cairo_image_surface_get_height(pixels.get());
    const unsigned char* row = cairo_image_surface_get_data(pixels.get());
    std::vector<unsigned char> rgb;
    bool opaque = width * height >= 512 * 512;
    for (int y = 0; opaque && y < height; ++y, row += cairo_image_surface_get_stride(pixels.get()))
        for (int x = 0; opaque && x < width; ++x) {
            const auto pixel = reinterpret_cast<const uint32_t*>(row)[x];
            opaque = pixel >> 24 == 255;
            for (int shift : {16, 8, 0}) rgb.push_back(static_cast<unsigned char>(pixel >> shift));
        }
    if (!opaque)
        WritePng(pixels, name + ".png");
    else {
        std::string jpeg;
        auto add = [](void* to, void* bytes, int size) {
            static_cast<std::string*>(to)->append(static_cast<char*>(bytes), static_cast<size_t>(size));
        };
        stbi_write_jpg_to_func(add, &jpeg, width, height, 3, rgb.data(), 92);
        WriteFile(name + ".jpg", jpeg);
    }
}

// What was drawn once is kept for all build folders and work trees of this user, as compiled code is. The pages of an
// atlas take half a minute of work at worst, and copying them nothing.
class DrawnBefore {
public:
    explicit DrawnBefore(const std::string& digest) {
        const char *cache = std::getenv("XDG_CACHE_HOME"), *home = std::getenv("HOME");
        if (cache || home) _place = (cache ? fs::path(cache) : fs::path(home) / ".cache") / "zembrel-drawings" / digest;
    }
    // Copies what is left there: crashes and cleaners spoil it. Whether that is all of it, its stamp tells.
    void CopyTo(const fs::path& out) const {
        std::error_code failure;
        for (auto& page : fs::directory_iterator(_place, failure))
            fs::copy_file(page.path(), out / page.path().filename(), fs::copy_options::overwrite_existing, failure);
    }
    void Keep(const std::vector<fs::path>& pages) const {
        if (_place.empty()) return;
        const fs::path unfinished = _place.string() + fmt::format("-{}", getpid());  // others may draw the same
        std::error_code failure;  // a full disk, or a place that isn't ours: next time it's drawn again
        fs::create_directories(unfinished, failure);
        for (auto& page : pages)
            if (!failure) fs::copy_file(page, unfinished / page.filename(), failure);
        if (!failure) fs::remove_all(_place, failure);
        if (!failure) fs::rename(unfinished, _place, failure);
        if (failure) fs::remove_all(unfinished, failure);
    }

private:
    fs::path _place;
};

// Those of one atlas: its name, or that and a number.
std::vector<fs::path> PagesOf(const std::string& name, const fs::path& folder) {
    std::vector<fs::path> pages;
    for (auto& entry : fs::directory_iterator(folder))
        if (std::string page = entry.path().stem().string(); page == name || page.starts_with(name + "-"))
            pages.push_back(entry.path());
    std::ranges::sort(pages);
    return pages;
}

// What lies beside the pages: what they were drawn of, and what they hold.
std::string Stamp(const std::string& digest, const std::string& name, const fs::path& folder) {
    std::string stamp = digest + '\n';
    for (auto& page : PagesOf(name, folder))
        if (page.extension() != ".stamp")
            stamp += fmt::format("{:016x} {}\n", std::hash<std::string>()(ReadFile(page)), page.filename().string());
    return stamp;
}

}  // namespace

bool PackAtlas(const fs::path& folder, const fs::path& out) {
    std::string name = folder.filename().string(), digest = Digest(folder);
    const fs::path stamp = out / (name + ".stamp");
    const auto isWhole = [&] { return fs::exists(stamp) && ReadFile(stamp) == Stamp(digest, name, out); };
    if (isWhole()) return false;
    fs::create_directories(out);
    fs::remove(stamp);
    for (auto& old : PagesOf(name, out)) fs::remove(old);
    const DrawnBefore drawnBefore(name + "-" + digest);
    drawnBefore.CopyTo(out);
    if (isWhole()) return true;

    FolderSettings settings = ReadSettings(folder);
    std::vector<Picture> pictures = Render(folder);
    const int margin = settings.separate ? 0 : atlasMargin;
    std::vector<stbrp_rect> places;
    for (auto& picture : pictures) {
        int width = picture.width + 2 * margin, height = picture.height + 2 * margin;
        if (!settings.separate && (width > settings.pageSize || height > settings.pageSize))
            throw std::runtime_error(fmt::format("{}/{} is larger than a page", name, picture.name));
        places.push_back({static_cast<int>(places.size()), width, height, 0, 0, 0});
    }
    for (int page = 1; !places.empty(); ++page) {
        auto [width, height] = settings.separate ? PlaceFirst(places) : Place(places, settings.pageSize);
        Surface pixels = MakeSurface(width, height);
        Pen pen(cairo_create(pixels.get()));
        AtlasList list{100 * settings.scale, {}};
        std::vector<stbrp_rect> left;
        std::sort(places.begin(), places.end(), [](auto& a, auto& b) { return a.id < b.id; });
        for (auto& place : places) {
            if (!place.was_packed) {
                left.push_back(place);
                continue;
            }
            const Picture& picture = pictures[static_cast<size_t>(place.id)];
            int x = place.x + margin, y = place.y + margin;
            Put(pen.get(), picture, x, y, margin);
            std::vector<float> border = picture.settings.border;
            for (float& side : border) side *= settings.scale;
            AtlasItem item{picture.name, x, y, picture.width, picture.height, picture.settings.pivot, border};
            list.sprites.push_back(item);
            for (auto& other : picture.settings.also) {
                item.name = other.starts_with('_') ? picture.name + other : other;
                list.sprites.push_back(item);
            }
        }
        std::string file = page == 1 ? name : fmt::format("{}-{}", name, page);
        WritePicture(pixels, out / file);
        WriteFile(out / (file + ".json"), ToJson(list) + '\n');
        places = std::move(left);
    }
    if (Digest(folder) != digest) return true;  // a drawing was saved meanwhile: next time all is drawn again
    WriteFile(stamp, Stamp(digest, name, out));
    drawnBefore.Keep(PagesOf(name, out));
    return true;
}
