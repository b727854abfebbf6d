/*
 * Turns a folder of SVG drawings into pictures in memory, with the settings that atlas.json gives
 * them. Render reads the settings and the shared definitions once, then draws the files on several
 * threads; for each one the definitions are inserted behind the opening tag before librsvg parses
 * the text. Failures travel as exceptions that name the file. Gallery keeps the rendered folders,
 * so that a second request costs no drawing.
 */
#include "atlas/Picture.h"

#include <fmt/core.h>
#include <librsvg/rsvg.h>

#include <algorithm>
#include <cmath>

#include "atlas/AllCores.h"
#include "base/File.h"

namespace fs = std::filesystem;

namespace {

// What stands between a drawing's first and last tag.
std::string_view Inside(std::string_view drawing, const fs::path& file) {
    // The search starts at the svg tag, so a prologue before it doesn't count: <svg
    // width="9"><g/></svg> gives <g/>. Without such a tag the first search starts at npos and
    // fails too.
    size_t begin = drawing.find('>', drawing.find("<svg")), end = drawing.rfind("</svg>");
    if (begin == std::string_view::npos || end == std::string_view::npos)
        throw std::runtime_error(fmt::format("{} is no drawing", file.string()));
    return drawing.substr(begin + 1, end - begin - 1);
}

void Check(bool done, GError*& error) {
    if (done) return;
    // The text is copied first, as clearing the error frees it. A call can fail without setting an
    // error, when a drawing has no size in pixels.
    const std::string message = error ? error->message : "it has no size";
    g_clear_error(&error);
    throw std::runtime_error(message);
}

std::unique_ptr<RsvgHandle, void (*)(void*)> Parse(std::string_view drawing) {
    GError* error = nullptr;
    auto* handle = rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(drawing.data()), drawing.size(), &error);
    Check(handle != nullptr, error);
    return {handle, g_object_unref};
}

// What the drawings of all folders beside this file may use, in one line, so that errors name a drawing's own lines.
std::string ReadShared(const fs::path& file) try {
    std::string drawing = ReadFile(file);
    // Parsed only to find mistakes, and before the line breaks go, so that a message has the right
    // line of this file.
    Parse(drawing);
    std::ranges::replace(drawing, '\n', ' ');
    return std::string(Inside(drawing, file));
} catch (const std::exception& error) {
    throw std::runtime_error(fmt::format("{}: {}", file.string(), error.what()));
}

Picture RenderFile(const fs::path& file, std::string_view shared, float scale) {
    std::string drawing = ReadDrawing(file);
    // Inside returns a view into drawing itself, so the difference of the pointers is the offset
    // behind the opening tag. The view must not be used after the insertion, which may move the
    // text.
    drawing.insert(static_cast<size_t>(Inside(drawing, file).data() - drawing.data()), shared);

    const auto handle = Parse(drawing);
    GError* error = nullptr;
    double width = 0, height = 0;
    Check(rsvg_handle_get_intrinsic_size_in_pixels(handle.get(), &width, &height), error);

    Picture picture;
    picture.name = file.stem().string();
    picture.scale = scale;
    // Rounded to whole pixels: 33.3 units at scale 1.5 are 49.95, so 50. The drawing is then
    // fitted to the rounded size.
    picture.width = static_cast<int>(std::lround(width * scale));
    picture.height = static_cast<int>(std::lround(height * scale));
    picture.pixels = MakeSurface(picture.width, picture.height);
    RsvgRectangle all{0, 0, static_cast<double>(picture.width), static_cast<double>(picture.height)};
    Check(rsvg_handle_render_document(handle.get(), Pen(cairo_create(picture.pixels.get())).get(), &all, &error),
          error);
    return picture;
}

}  // namespace

Surface MakeSurface(int width, int height) {
    return Surface(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height));
}

void WritePng(const Surface& surface, const fs::path& file) {
    if (auto status = cairo_surface_write_to_png(surface.get(), file.c_str()); status != CAIRO_STATUS_SUCCESS)
        throw std::runtime_error(fmt::format("{}: {}", file.string(), cairo_status_to_string(status)));
}

// The loop goes on after a match, so a later key replaces the earlier settings as a whole; nothing
// is merged. With "button*" before "buttonRed", buttonRed gets just the second entry. A name that
// no key fits keeps the defaults.
PictureSettings FolderSettings::For(std::string_view name) const {
    PictureSettings found;
    for (auto& [key, settings] : pictures)
        if (key.ends_with('*') ? name.starts_with(std::string_view(key).substr(0, key.size() - 1)) : name == key)
            found = settings;
    return found;
}

FolderSettings ReadSettings(const fs::path& folder) {
    FolderSettings settings;
    if (fs::path file = folder / "atlas.json"; fs::exists(file)) try {
            FromJson(ReadFile(file), settings);
            // Checked here because the code that draws takes pivot[0], pivot[1] and border[0] to
            // border[3] without looking at the sizes.
            for (auto& [name, picture] : settings.pictures)
                if (picture.pivot.size() != 2 || picture.border.size() != 4)
                    throw std::runtime_error(name + " needs two numbers for its pivot, four for its border");
        } catch (const std::exception& error) {
            throw std::runtime_error(fmt::format("{}: {}", file.string(), error.what()));
        }
    return settings;
}

std::vector<fs::path> Drawings(const fs::path& folder) {
    std::vector<fs::path> files;
    for (auto& entry : fs::directory_iterator(folder))
        if (entry.path().extension() == ".svg" && entry.is_regular_file()) files.push_back(entry.path());
    // A directory is listed in no certain order; sorting keeps the order of the pictures the same
    // between runs.
    std::sort(files.begin(), files.end());
    return files;
}

std::string ReadDrawing(const fs::path& file) {
    const std::string text = ReadFile(file);
    return text.ends_with(".svg") ? ReadFile(file.parent_path() / text) : text;
}

std::vector<Picture> Render(const fs::path& folder) {
    FolderSettings settings = ReadSettings(folder);
    std::string common;
    if (fs::path file = folder.parent_path() / "shared.svg"; fs::exists(file)) common = ReadShared(file);

    std::vector<fs::path> files = Drawings(folder);
    // One slot per file, made beforehand: the threads write to different elements and need no
    // lock.
    std::vector<Picture> pictures(files.size());
    std::vector<std::string> errors(files.size());
    OnAllCores(files.size(), [&](size_t i) {
        try {
            pictures[i] = RenderFile(files[i], common, settings.scale);
            pictures[i].settings = settings.For(pictures[i].name);
        } catch (const std::exception& error) {
            // Kept rather than thrown, so that the other drawings go on and the error reported is
            // the first by file name, not by time.
            errors[i] = fmt::format("{}: {}", files[i].string(), error.what());
        }
    });
    for (auto& error : errors)
        if (!error.empty()) throw std::runtime_error(error);
    return pictures;
}

const std::vector<Picture>& Gallery::Folder(const std::string& name) {
    auto [folder, isNew] = _folders.try_emplace(name);
    // The entries of a std::map don't move, so references handed out earlier stay valid when
    // another folder is added.
    if (isNew) folder->second = Render(_art / name);
    return folder->second;
}

const Picture& Gallery::Find(const std::string& path) {
    // "board/cellOdd" is cellOdd in the folder board. Without a slash both parts are the whole
    // path, so "logo" means the picture logo in the folder logo.
    size_t slash = path.find('/');
    for (auto& picture : Folder(path.substr(0, slash)))
        if (picture.name == path.substr(slash + 1)) return picture;
    throw std::runtime_error(fmt::format("there is no picture \"{}\"", path));
}
