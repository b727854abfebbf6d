#include "match3/core/BaseMech.h"

#include "match3/core/M3.h"

namespace match3 {

int BaseMech::Id() const { return _descriptor->Id; }
const char* BaseMech::Name() const { return _descriptor->Name; }

}  // namespace match3
