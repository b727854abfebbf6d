#include "pack/Pack.h"

#include <fmt/core.h>
#include <sys/wait.h>
#include <unistd.h>

#include <map>
#include <thread>

#include "atlas/Atlas.h"
#include "base/File.h"
#include "engine/scene/Element.h"
#include "game/assets/BundlesCacheInfo.h"
#include "game/shared/BundleLibItem.h"
#include "pack/Files.h"
#include "pack/Library.h"
#include "pack/Plan.h"

namespace fs = std::filesystem;
using engine::Archive;
using engine::AssetKind;

namespace {

// One bundle's pieces; the archive's entries only point to them.
class BundlePacker {
public:
    explicit BundlePacker(fs::path made) : _made(std::move(made)) {}

    std::string Pack(const BundlePlan& bundle, const fs::path& content) {
        std::string sounds;
        for (auto& file : FilesOf(bundle, content)) {
            if (file.kind == AssetKind::Atlas) {
                AddAtlas(file);
            } else {
                std::string bytes = ReadFile(file.path);
                // The game would end where it asks for one that it can't read. What else may be wrong, `check` says.
                if (file.path.extension() == ".xml") engine::ReadElement(bytes, file.path);
                Add(file.kind, file.name, std::move(bytes));
            }
            if (file.kind == AssetKind::Sound) sounds += (sounds.empty() ? "" : ", ") + file.name;
        }
        if (!bundle.audioDatabase.empty())
            Add(AssetKind::Data, bundle.audioDatabase,
                fmt::format("<AudioDatabase name=\"{}\" clips=\"{}\"/>", bundle.audioDatabase, sounds));
        return Archive::Write(_entries);
    }

private:
    void Add(AssetKind kind, const std::string& name, std::string bytes) {
        _entries.push_back({kind, name, *_bytes.emplace_back(std::make_unique<std::string>(std::move(bytes)))});
    }
    void AddAtlas(const ContentFile& atlas) {
        fs::path page = _made / atlas.name;
        for (int number = 2; fs::exists(page.string() + ".json"); ++number) {
            const bool isJpeg = fs::exists(page.string() + ".jpg");
            Add(AssetKind::Atlas, atlas.name, ReadFile(page.string() + ".json"));
            Add(AssetKind::Texture, atlas.name, ReadFile(page.string() + (isJpeg ? ".jpg" : ".png")));
            page = _made / fmt::format("{}-{}", atlas.name, number);
        }
    }

    fs::path _made;
    std::vector<std::unique_ptr<std::string>> _bytes;
    std::vector<engine::ArchiveEntry> _entries;
};

// Where one process draws. What is wrong it tells itself.
int DrawAtlas(const fs::path& atlas, const fs::path& made) try {
    PackAtlas(atlas, made);
    return 0;
} catch (const std::exception& error) {
    fmt::print(stderr, "error: {}\n", error.what());
    return 1;
}

// Each in a process of its own, one for each core: threads would wait for each other, since the drawing library counts
// its patterns in one place, and the rough edges of a land take millions of them.
void DrawAtlases(const Plan& plan, const fs::path& content, const fs::path& made) {
    std::map<pid_t, std::string> drawn;
    std::string failed;
    const auto waitForOne = [&] {
        int status = 0;
        const auto ended = drawn.extract(wait(&status));
        if (status != 0) failed = ended.mapped();
    };
    for (auto& [title, bundle] : plan)
        for (auto& file : FilesOf(bundle, content)) {
            if (file.kind != AssetKind::Atlas) continue;
            if (drawn.size() == std::max(1u, std::thread::hardware_concurrency())) waitForOne();
            const pid_t child = fork();
            if (child == 0) _exit(DrawAtlas(file.path, made / game::assets::GetLocalBundleName(title)));
            if (child < 0) throw std::runtime_error("no process can be started to draw " + file.path.string());
            drawn[child] = file.path.string();
        }
    while (!drawn.empty()) waitForOne();
    if (!failed.empty()) throw std::runtime_error(failed + " can't be drawn");
}

}  // namespace

std::vector<std::string> PackContent(const fs::path& content, const fs::path& shipped, const fs::path& made) {
    fs::create_directories(shipped);
    fs::create_directories(made);
    const Plan plan = ReadPlan(content);
    DrawAtlases(plan, content, made);
    std::vector<game::shared::BundleLibItem> rows;
    game::assets::BundlesCacheInfo list;
    OrderedSet<std::string> files;
    std::vector<std::string> changed;
    for (auto& [title, bundle] : plan) {
        const std::string file = game::assets::GetLocalBundleName(title);
        const std::string bytes = BundlePacker(made / file).Pack(bundle, content);
        const uint32_t checksum = Archive::Checksum(bytes);
        const std::string crc = fmt::format("{:08x}", checksum);
        // A place's pictures come when the player gets there, also to a game that is older than the place.
        const bool isForAll = !title.starts_with("map/");
        rows.push_back(
            {bundle.id,
             title,
             {checksum, crc, fmt::format("{}-{}.bin", title, crc), bundle.needs, static_cast<uint32_t>(bytes.size())},
             isForAll,
             checksum});
        list.bundles.push_back({bundle.id, rows.back().file.binary});
        files.insert(file);
        if (WriteIfOther(shipped / file, bytes)) changed.push_back(title);
    }
    RemoveOthers(shipped, "bundles_", files);
    WriteIfOther(shipped / game::assets::BundlesCacheInfo::FILE_NAME, ToJson(list, true));
    WriteIfOther(made / "bundle.json", ToJson(rows, true));
    for (auto& licence : FilesOfType(content / "fonts", ".txt"))  // each copy of a font has to bring it
        WriteIfOther(shipped / licence.filename(), ReadFile(licence));
    PackLibrary(content, shipped, rows);
    return changed;
}
