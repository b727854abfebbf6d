#pragma once

namespace match3 {
class MechApi;
}

// How near a resting board is to its goals, as somebody sees who plays well: what is done, what helps, and what stands
// in the way. Only good to compare boards of one round.
float ProspectsOf(match3::MechApi* api);
