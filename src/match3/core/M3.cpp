/*
 * Looks up the fixed tables of colours and mechs by plain search from the front, giving null when
 * nothing matches. The mech list and the list of colour ids are built on first use and don't
 * change afterwards, so pointers into them stay valid.
 */
#include "match3/core/M3.h"

#include "match3/core/LevelImporter.h"
#include "match3/core/MechId.h"
#include "match3/mechs/Registry.h"

namespace match3 {

bool MechDescriptor::IsCore() const { return Id == MechId::BOARD; }

std::unique_ptr<BlockImporter> MechDescriptor::CreateDataBlockImporter(int blockVersion) const {
    for (const BlockVersion& block : Blocks)
        if (block.version == blockVersion) {
            auto importer = block.create(Id);
            // The creator gets only the mech's id, so the version is set here;
            // GetMinRequiredVersion falls back on it.
            importer->Version = blockVersion;
            return importer;
        }
    return nullptr;
}

// The ids have a gap, so an id is not an index: 10 is found at index 8, and 9 gives null.
static constexpr ColorDescriptor colors[] = {{1, "purple"}, {2, "orange"}, {3, "red"},  {4, "yellow"}, {5, "blue"},
                                             {6, "green"},  {7, "violet"}, {8, "lime"}, {10, "teal"}};

const std::vector<int>& M3::ColorIds() {
    static const std::vector<int> ids = [] {
        std::vector<int> all;
        for (const ColorDescriptor& color : colors) all.push_back(color.Id);
        return all;
    }();
    return ids;
}

const ColorDescriptor* M3::FindColorById(int colorId) {
    for (const ColorDescriptor& color : colors)
        if (color.Id == colorId) return &color;
    return nullptr;
}

const std::vector<MechDescriptor>& M3::Mechs() {
    static const std::vector<MechDescriptor> mechs = AllMechDescriptors();
    return mechs;
}

const MechDescriptor* M3::FindMechById(int mechId) {
    for (const MechDescriptor& mech : Mechs())
        if (mech.Id == mechId) return &mech;
    return nullptr;
}

const MechDescriptor* M3::FindMechByName(std::string_view name) {
    for (const MechDescriptor& mech : Mechs())
        if (mech.Name == name) return &mech;
    return nullptr;
}

}  // namespace match3
