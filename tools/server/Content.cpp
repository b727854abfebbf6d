/*
 * Finds packed content by the name that the game's tables give it. Read tries the libraries first,
 * then the bundles, then plain files; LibraryOf picks the library for a language, and ReadRules
 * passes that name back to Read to parse the rules out of it.
 */
#include "server/Content.h"

#include <algorithm>

#include "base/File.h"
#include "base/Text.h"
#include "engine/device/Folder.h"
#include "engine/device/Gzip.h"
#include "game/assets/BundlesCacheInfo.h"
#include "game/library/LibraryFileList.h"

namespace devserver {

using FileData = game::library::LibraryGetFileListResponseData::FileData;

static auto ReadLibraryList(const std::filesystem::path& folder) {
    return FromJson<game::library::LibraryGetFileListResponseData>(ReadFile(folder / "LibraryList.txt")).response;
}

// Tables are packed as they ship: compressed, and called by their language. Bundles lose the checksum of their name.
std::string Content::Read(const std::string& name) const {
    for (const FileData& file : ReadLibraryList(_folder).files)
        if (file.fileName == name)
            return engine::Gunzip(ReadFile(_folder / fmt::format("Library_{}.bin", file.locale)));
    const auto bundles = FromJson<game::assets::BundlesCacheInfo>(ReadFile(_folder / "BundlesCacheInfo.txt"));
    if (bundles.HasInfo(name)) return ReadFile(_folder / game::assets::GetLocalBundleName(name));
    // Other files lie flat in the folder: "ui/main" is looked for as "ui_main".
    return engine::Folder(_folder).Read(text::Replace(name, "/", "_"));
}

std::string Content::LibraryOf(const std::string& locale) const {
    const auto list = ReadLibraryList(_folder);
    auto file = std::ranges::find(list.files, locale, &FileData::locale);
    // A language without tables of its own gets those of the default one; if they aren't listed
    // either, the name is empty.
    if (file == list.files.end()) file = std::ranges::find(list.files, list.localeDefault, &FileData::locale);
    return file == list.files.end() ? "" : file->fileName;
}

Rules Content::ReadRules() const { return FromJson<Rules>(Read(LibraryOf(""))); }

}  // namespace devserver
