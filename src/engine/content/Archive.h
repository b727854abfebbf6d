#pragma once
#include <cstdint>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "base/Ordered.h"

// One file of named pieces: what the packer writes and bundles are read from. It may come from the network, so every
// offset, count and length is checked when it is opened, and nothing in it is executed.
namespace engine {

struct ArchiveError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

enum class AssetKind : uint8_t { Data, Atlas, Texture, Font, Template, Sound };

struct ArchiveEntry {
    AssetKind kind = AssetKind::Data;
    std::string name;
    std::string_view bytes;
};

class Archive {
public:
    explicit Archive(std::string file);  // throws ArchiveError
    Archive(Archive&&) = default;

    const std::vector<ArchiveEntry>& Entries() const { return _entries; }
    // Keeps the entries' bytes for whoever needs them longer than the archive lives.
    std::shared_ptr<const void> File() const { return _file; }
    const ArchiveEntry* Find(AssetKind kind, std::string_view name) const;

    // The file with these entries; the same entries always give the same bytes.
    static std::string Write(const std::vector<ArchiveEntry>& entries);
    static uint32_t Checksum(std::string_view file);  // the CRC-32 of the file

private:
    std::shared_ptr<const std::string> _file;  // the whole file; the entries' bytes point into it
    std::vector<ArchiveEntry> _entries;
    OrderedMap<std::string, size_t> _positions;  // positions in the list of entries, by kind and name
};

}  // namespace engine
