#pragma once

namespace game::meta {

// Whether the server may be asked for news that nobody waits for: not during a level or a pause, and only where it can
// be reached.
bool MayPoll();

}  // namespace game::meta
