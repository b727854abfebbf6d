/*
 * Reads and writes the files that hold content. The constructor walks the table with a Cursor and
 * leaves views into one shared string, so the pieces themselves aren't copied. Write works out
 * each offset while it writes the table and adds the pieces afterwards, so both of its loops must
 * round in the same way.
 */
#include "engine/content/Archive.h"

#include <fmt/core.h>
#include <zlib.h>

// Layout, all numbers little-endian: "ZPACK001", the number of entries (4 bytes), then for each entry its kind (1), the
// length of its name (1), the name, its offset in the file (8) and its size (8). The pieces follow, each at a multiple
// of 16.
namespace engine {

namespace {

constexpr std::string_view Magic = "ZPACK001";
constexpr size_t Alignment = 16;

class Cursor {
public:
    explicit Cursor(std::string_view file) : _file(file) {}
    std::string_view Take(uint64_t size) {
        // Compares with what is left instead of adding to _at, so a huge size can't overflow. _at
        // never passes the end, so the subtraction can't wrap either.
        if (size > _file.size() - _at) throw ArchiveError("the file ends too early");
        _at += size;
        return _file.substr(_at - size, size);
    }
    uint64_t Number(size_t bytes) {
        uint64_t number = 0;
        std::string_view digits = Take(bytes);
        // Goes from the last byte to the first: the bytes 02 01 give 0x01 and then 0x0102.
        for (size_t i = bytes; i-- > 0;) number = number << 8 | static_cast<unsigned char>(digits[i]);
        return number;
    }

private:
    std::string_view _file;
    size_t _at = 0;
};

void PutNumber(std::string& out, uint64_t number, size_t bytes) {
    for (size_t i = 0; i < bytes; ++i) out += static_cast<char>(number >> 8 * i & 255);
}

// The digit in front keeps things of different kinds apart when they share a name: the Texture "a"
// becomes "2a".
std::string KeyOf(AssetKind kind, std::string_view name) {
    return static_cast<char>('0' + static_cast<int>(kind)) + std::string(name);
}

}  // namespace

Archive::Archive(std::string file) : _file(std::make_shared<const std::string>(std::move(file))) {
    Cursor cursor(*_file);
    if (_file->size() < Magic.size() || cursor.Take(Magic.size()) != Magic) throw ArchiveError("not a bundle");
    uint64_t count = cursor.Number(4);
    for (uint64_t i = 0; i < count; ++i) {  // memory grows with what is really there, not with what the count claims
        ArchiveEntry entry;
        uint64_t kind = cursor.Number(1);
        if (kind > static_cast<uint64_t>(AssetKind::Sound)) throw ArchiveError("an entry of an unknown kind");
        entry.kind = static_cast<AssetKind>(kind);
        entry.name = cursor.Take(cursor.Number(1));
        uint64_t offset = cursor.Number(8), size = cursor.Number(8);
        // The subtraction comes after the test of the offset and so can't wrap, whereas offset +
        // size could.
        if (offset > _file->size() || size > _file->size() - offset)
            throw ArchiveError(fmt::format("\"{}\" lies outside the file", entry.name));
        entry.bytes = std::string_view(*_file).substr(offset, size);
        // Of two entries with the same kind and name, Find gives the first, while Entries lists
        // both.
        if (!_positions.contains(KeyOf(entry.kind, entry.name))) _positions[KeyOf(entry.kind, entry.name)] = i;
        _entries.push_back(std::move(entry));
    }
}

const ArchiveEntry* Archive::Find(AssetKind kind, std::string_view name) const {
    const size_t* position = _positions.Get(KeyOf(kind, name));
    return position ? &_entries[*position] : nullptr;
}

std::string Archive::Write(const std::vector<ArchiveEntry>& entries) {
    // Rounds up to the next multiple: 17 becomes 32 / 16 * 16 = 32, and 16 stays 16.
    auto aligned = [](size_t size) { return (size + Alignment - 1) / Alignment * Alignment; };
    // First adds up the size of the whole table, because the offsets are written before the pieces
    // that they point to.
    size_t at = Magic.size() + 4;
    for (auto& entry : entries) {
        if (entry.name.size() > 255) throw ArchiveError(fmt::format("the name \"{}\" is too long", entry.name));
        at += 1 + 1 + entry.name.size() + 8 + 8;
    }
    std::string out(Magic);
    PutNumber(out, entries.size(), 4);
    for (auto& entry : entries) {
        at = aligned(at);
        PutNumber(out, static_cast<uint64_t>(entry.kind), 1);
        PutNumber(out, entry.name.size(), 1);
        out += entry.name;
        PutNumber(out, at, 8);
        PutNumber(out, entry.bytes.size(), 8);
        at += entry.bytes.size();
    }
    for (auto& entry : entries) {
        // Fills the gap with zeros, so that the piece begins at the offset that the table gives
        // for it.
        out.resize(aligned(out.size()));
        out += entry.bytes;
    }
    return out;
}

uint32_t Archive::Checksum(std::string_view file) {
    return static_cast<uint32_t>(
        crc32_z(0, reinterpret_cast<const unsigned char*>(file.data()), static_cast<z_size_t>(file.size())));
}

}  // namespace engine
