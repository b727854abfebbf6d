#include "atlas/Atlas.h"

#include <fmt/core.h>
#include <stb/stb_image_write.h>
#include <stb/stb_rect_pack.h>

#include <fstream>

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

// Everything that the pages depend on, in one number.
std::string Digest(const fs::path& folder) {
    std::vector<fs::path> files = Drawings(folder);
    for (const fs::path& file : {folder / "atlas.json", folder.parent_path() / "shared.svg"})
        if (fs::exists(file)) files.push_back(file);
    std::hash<std::string> hash;
    static const size_t tool = hash(ReadFile("/proc/self/exe"));
    size_t digest = tool;
    for (auto& file : files) digest = digest * 1099511628211u ^ hash(file.filename().string() + '\n' + ReadFile(file));
    return fmt::format("{:016x}", digest);
}

// Places what fits on one page and returns its size; the others keep was_packed = 0. The page is no larger than needed.
std::pair<int, int> Place(std::vector<stbrp_rect>& places, int largest) {
    for (int width = 64, height = 64;; (width <= height ? width : height) *= 2) {
        std::vector<stbrp_node> nodes(static_cast<size_t>(width));
        stbrp_context context;
        stbrp_init_target(&context, width, height, nodes.data(), width);
        bool all = stbrp_pack_rects(&context, places.data(), static_cast<int>(places.size()));
        if (all || (width >= largest && height >= largest)) return {width, height};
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

void Write(const fs::path& file, const std::string& text) {
    if (!(std::ofstream(file, std::ios::binary) << text << '\n'))
        throw std::runtime_error(fmt::format("can't write {}", file.string()));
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
    else if (!stbi_write_jpg((name + ".jpg").c_str(), width, height, 3, rgb.data(), 92))
        throw std::runtime_error(fmt::format("can't write {}.jpg", name));
}

}  // namespace

bool PackAtlas(const fs::path& folder, const fs::path& out) {
    std::string name = folder.filename().string(), digest = Digest(folder);
    fs::path stamp = out / (name + ".stamp");
    if (fs::exists(stamp) && ReadFile(stamp) == digest + '\n') return false;
    fs::create_directories(out);
    fs::remove(stamp);
    for (auto& entry : fs::directory_iterator(out))  // pages that may no longer be needed
        if (std::string old = entry.path().stem().string(); old == name || old.starts_with(name + "-"))
            fs::remove(entry.path());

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
        Write(out / (file + ".json"), ToJson(list));
        places = std::move(left);
    }
    Write(stamp, digest);
    return true;
}
