#pragma once
#include "game/shared/BankType.h"

namespace game::meta {

const char* NameOf(shared::BankType type);  // the kind of offer as the log and developers' tools name it

}  // namespace game::meta
