#pragma once
#include <filesystem>

#include "base/Json.h"
#include "engine/content/Archive.h"

// content/bundles.json: which folders of content go into which bundle.
struct BundlePlan {
    int id = 0;
    std::vector<std::string> folders;  // folders that go into the bundle, with all folders inside them
    std::vector<std::string> needs;    // bundles whose things its templates use
    std::string audioDatabase;         // the name that the list of all its sounds gets
    FIELDS(id, folders, needs, audioDatabase)
};
using Plan = OrderedMap<std::string, BundlePlan>;  // the bundles by their titles

struct ContentFile {
    engine::AssetKind kind;
    std::string name;
    std::filesystem::path path;  // the file; for an atlas the folder of its drawings
};

// Throws when it names what isn't there, when two bundles would have one name on a device, when a bundle has two things
// of one name, or when something is in no bundle.
Plan ReadPlan(const std::filesystem::path& content);

std::vector<ContentFile> FilesOf(const BundlePlan& bundle, const std::filesystem::path& content);
