/*
 * Packs entries with Archive::Write and reads them back, first whole, then cut short or damaged at
 * each position in turn.
 */
#include "engine/content/Archive.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

TEST(Archive, GivesBackWhatWasPacked) {
    std::string big(1000, 'x');
    // The same name under two kinds makes two separate entries.
    Archive archive(
        Archive::Write({{AssetKind::Data, "a", "1"}, {AssetKind::Sound, "a", big}, {AssetKind::Data, "empty", ""}}));
    // The lookups go to the moved archive, whose entries must still point to bytes it holds.
    Archive moved = std::move(archive);
    EXPECT_EQ(moved.Find(AssetKind::Data, "a")->bytes, "1");
    EXPECT_EQ(moved.Find(AssetKind::Sound, "a")->bytes, big);
    // An empty entry is found and has no bytes; a missing one gives a null pointer.
    EXPECT_EQ(moved.Find(AssetKind::Data, "empty")->bytes, "");
    EXPECT_EQ(moved.Find(AssetKind::Font, "a"), nullptr);
}

TEST(Archive, DamagedFilesAreRefusedOrStayInBounds) {
    const std::string good = Archive::Write({{AssetKind::Data, "first", "12345"}, {AssetKind::Font, "second", "678"}});
    for (size_t size = 0; size < good.size(); ++size) EXPECT_THROW(Archive(good.substr(0, size)), ArchiveError) << size;
    for (size_t at = 0; at < good.size(); ++at) {
        std::string damaged = good;
        // Turning over all eight bits makes sure that the byte changes.
        damaged[at] = static_cast<char>(~damaged[at]);
        // Damage may go unnoticed, but then the entries must stay readable; any exception other
        // than ArchiveError fails the test.
        try {
            Archive archive(damaged);
            for (auto& entry : archive.Entries()) {
                size_t sum = 0;  // reads every byte: the sanitizer build sees one outside the file
                for (char c : entry.bytes) sum += static_cast<unsigned char>(c);
                EXPECT_LE(entry.bytes.size(), damaged.size() + 0 * sum);
            }
        } catch (const ArchiveError&) {
        }
    }
}

}  // namespace
}  // namespace engine
