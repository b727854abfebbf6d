#pragma once
#include "game/shared/BankType.h"

namespace game::meta {

const char* NameOf(shared::BankType type);  // for the log and for developers

}  // namespace game::meta
