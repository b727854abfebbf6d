/*
 * Ties a mech to its descriptor and hub. Init must follow construction, as the casts need the
 * complete object, and Name() needs Init.
 */
#include "match3/core/BaseMech.h"

#include "match3/core/M3.h"
#include "match3/core/Roles.h"

namespace match3 {

void BaseMech::Init(const MechDescriptor* descriptor, MechApi* hub) {
    _descriptor = descriptor;
    _id = descriptor->Id;
    api = hub;
    tileHitReactor = dynamic_cast<IOwnTileHitReactMech*>(this);
    tileProvider = dynamic_cast<ITileProvideMech*>(this);
}

const char* BaseMech::Name() const { return _descriptor->Name; }

}  // namespace match3
