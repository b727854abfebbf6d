#pragma once
#include <cairo.h>

#include <filesystem>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "base/Json.h"

struct CairoDelete {
    void operator()(cairo_surface_t* surface) const { cairo_surface_destroy(surface); }
    void operator()(cairo_t* pen) const { cairo_destroy(pen); }
};
using Surface = std::unique_ptr<cairo_surface_t, CairoDelete>;
using Pen = std::unique_ptr<cairo_t, CairoDelete>;

Surface MakeSurface(int width, int height);  // clear
void WritePng(const Surface& surface, const std::filesystem::path& file);

// What atlas.json says about a picture. Lengths are in the drawing's units, whatever the scale.
struct PictureSettings {
    std::vector<float> pivot{0.5f, 0.5f};   // from the lower left corner, 0 to 1
    std::vector<float> border{0, 0, 0, 0};  // left, bottom, right, top
    std::vector<std::string> also;          // other names; "_64": its own with that behind it
    FIELDS(pivot, border, also)
};

// The atlas.json of a folder. A picture's key may end in *, for all whose names begin like that; the last one that fits
// counts.
struct FolderSettings {
    float scale = 1;        // pixels to a unit of the drawings
    int pageSize = 2048;    // the longest side of a page
    bool separate = false;  // each picture is a texture of its own
    OrderedMap<std::string, PictureSettings> pictures;
    FIELDS(scale, pageSize, separate, pictures)

    PictureSettings For(std::string_view name) const;
};
FolderSettings ReadSettings(const std::filesystem::path& folder);

struct Picture {
    std::string name;
    Surface pixels;
    int width = 0, height = 0;
    float scale = 1;
    PictureSettings settings;
};

std::vector<std::filesystem::path> Drawings(const std::filesystem::path& folder);  // its SVG files by name

// Renders every drawing of a folder. What shared.svg beside the folder defines (filters, gradients) can be used in each
// of them.
std::vector<Picture> Render(const std::filesystem::path& folder);

// All folders of drawings, each rendered when first asked for.
class Gallery {
public:
    explicit Gallery(std::filesystem::path art) : _art(std::move(art)) {}
    const std::vector<Picture>& Folder(const std::string& name);
    const Picture& Find(const std::string& path);  // "folder/name"; throws if there is none

private:
    std::filesystem::path _art;
    std::map<std::string, std::vector<Picture>> _folders;
};
