/*
 * Turns content/bundles.json into a checked plan and finds the files that each bundle packs.
 * ReadPlan parses the document, checks ids, local names and needs, then walks the folders of each
 * bundle and at last the whole of content, so that a file left out is noticed too. Both walks use
 * the same sorted listing, which decides by extension what a file is. The first broken rule ends
 * the reading with an exception.
 */
#include "pack/Plan.h"

#include <fmt/core.h>

#include <algorithm>

#include "base/File.h"
#include "game/assets/BundlesCacheInfo.h"

namespace fs = std::filesystem;
using engine::AssetKind;

namespace {

template <class... Args>
[[noreturn]] void Refuse(fmt::format_string<Args...> format, Args&&... args) {
    throw std::runtime_error("content/bundles.json: " + fmt::format(format, std::forward<Args>(args)...));
}

// Capitals begin records, small letters trees of objects.
AssetKind KindOfXml(const std::string& xml) {
    size_t tag = xml.find('<');
    // Skips declarations and comments up to their end marks, so a tag inside a comment isn't taken
    // for the root. If no tag is left, the kind is Template.
    while (tag != xml.npos && (xml[tag + 1] == '!' || xml[tag + 1] == '?'))
        tag = xml.find('<', xml.find(xml[tag + 1] == '!' ? "-->" : "?>", tag));
    const bool isData = tag != xml.npos && xml[tag + 1] >= 'A' && xml[tag + 1] <= 'Z';
    return isData ? AssetKind::Data : AssetKind::Template;
}

// What belongs to no asset, such as a licence or a score, gives nothing.
void AddFile(const fs::path& path, std::vector<ContentFile>& files) {
    const std::string type = path.extension().string();
    auto add = [&](AssetKind kind) { files.push_back({kind, path.stem().string(), path}); };
    if (type == ".xml") add(KindOfXml(ReadFile(path)));
    if (type == ".ttf" || type == ".otf") add(AssetKind::Font);
    if (type == ".ogg") add(AssetKind::Sound);
    if (type != ".svg" || path.filename() == "shared.svg") return;  // what all drawings of the folders beside it use
    const fs::path atlas = path.parent_path();
    // One atlas stands for all drawings of its folder: icons/a.svg and icons/b.svg give a single
    // entry with the path icons.
    if (std::ranges::find(files, atlas, &ContentFile::path) == files.end())
        files.push_back({AssetKind::Atlas, atlas.filename().string(), atlas});
}

std::vector<ContentFile> FilesIn(const fs::path& folder) {
    std::vector<fs::path> paths;
    for (auto& entry : fs::recursive_directory_iterator(folder))
        if (entry.is_regular_file()) paths.push_back(entry.path());
    // The iterator promises no order; sorting makes the result the same on every machine.
    std::ranges::sort(paths);
    std::vector<ContentFile> files;
    for (auto& path : paths) AddFile(path, files);
    return files;
}

void CheckNames(const Plan& plan) {
    OrderedMap<int, std::string> byId;
    OrderedMap<std::string, std::string> byFile;
    for (auto& [title, bundle] : plan) {
        // An empty slot takes the title as its owner; a filled one means that an earlier bundle
        // already has this id or local name.
        auto claim = [&title = title](std::string& owner) {
            if (!owner.empty()) Refuse("{} and {} would be the same on a device", owner, title);
            owner = title;
        };
        claim(byId[bundle.id]);
        claim(byFile[game::assets::GetLocalBundleName(title + "-")]);
        for (auto& need : bundle.needs)
            if (!plan.contains(need)) Refuse("{} needs {}, which isn't there", title, need);
    }
}

}  // namespace

std::vector<ContentFile> FilesOf(const BundlePlan& bundle, const fs::path& content) {
    std::vector<ContentFile> files;
    for (auto& folder : bundle.folders)
        for (auto& file : FilesIn(content / folder)) files.push_back(std::move(file));
    return files;
}

Plan ReadPlan(const fs::path& content) {
    Plan plan;
    try {
        FromJson(ReadFile(content / "bundles.json"), plan);
    } catch (const JsonError& error) {
        Refuse("{}", error.what());
    }
    CheckNames(plan);
    OrderedSet<std::string> packed;
    for (auto& [title, bundle] : plan) {
        OrderedMap<std::string, std::string> paths;
        // Comes before FilesOf, whose directory iterator would throw for a missing folder without
        // naming the bundle.
        for (auto& folder : bundle.folders)
            if (!fs::is_directory(content / folder)) Refuse("{} wants {}, which isn't there", title, folder);
        for (auto& file : FilesOf(bundle, content)) {
            // The key joins kind and name, so a font and a sound may share a name, but two fonts
            // may not. The map is new for each bundle: two bundles may hold the same file, but one
            // that lists a folder and also a folder inside it is refused if that holds any asset.
            std::string& other = paths[fmt::format("{} {}", static_cast<int>(file.kind), file.name)];
            if (!other.empty()) Refuse("{} can't hold both {} and {}", title, other, file.path.string());
            other = file.path.string();
            packed.insert(other);
        }
    }
    // Paths are compared as text, which works because both walks begin at content. Files that
    // AddFile passes over, such as bundles.json itself, aren't missed here.
    for (auto& file : FilesIn(content))
        if (!packed.contains(file.path.string())) Refuse("{} is in no bundle", file.path.string());
    return plan;
}
