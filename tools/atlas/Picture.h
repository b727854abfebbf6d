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

Surface MakeSurface(int width, int height);  // a transparent picture of that size
void WritePng(const Surface& surface, const std::filesystem::path& file);

// What atlas.json says about a picture. Lengths are in the drawing's units, whatever the scale.
struct PictureSettings {
    std::vector<float> pivot{0.5f, 0.5f};   // from the lower left corner, 0 to 1
    std::vector<float> border{0, 0, 0, 0};  // left, bottom, right, top
    std::vector<std::string> also;          // other names of the picture; "_64" is its own name with that behind it
    FIELDS(pivot, border, also)
};

// The atlas.json of a folder. A picture's key may end in *, for all whose names begin like that; the last one that fits
// counts.
struct FolderSettings {
    float scale = 1;        // how many pixels a unit of the drawings gets
    int pageSize = 2048;    // the longest side of a page
    bool separate = false;  // whether each picture is a texture of its own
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

std::vector<std::filesystem::path> Drawings(const std::filesystem::path& folder);  // the folder's SVG files, by name
// On a disk without links Git leaves the other drawing's name in a link's place: this reads that one then.
std::string ReadDrawing(const std::filesystem::path& file);

// Renders every drawing of a folder. What shared.svg beside the folder defines (filters, gradients) can be used in each
// of them.
std::vector<Picture> Render(const std::filesystem::path& folder);

// All folders of drawings, each rendered when first asked for.
class Gallery {
public:
    explicit Gallery(std::filesystem::path art) : _art(std::move(art)) {}
    const std::vector<Picture>& Folder(const std::string& name);
    // The picture at a path such as "folder/name"; throws if there is none.
    const Picture& Find(const std::string& path);

private:
    std::filesystem::path _art;
    std::map<std::string, std::vector<Picture>> _folders;
};
