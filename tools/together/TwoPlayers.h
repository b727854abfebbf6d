#pragma once
#include "together/Game.h"

// What two players do together. After each stage `onStage` is told, in the game of that player.
namespace together {

// One founds a clan, the other asks to join and is let in, they talk, and one life goes from one to the other.
void PlayInOneClan(const std::filesystem::path& folder, const OnStage& onStage, const char* language = "en");

// One chooses name, picture and frame; the other meets them in the rankings, once when they are new and once when they
// have changed.
void ShowFaces(const std::filesystem::path& folder, const OnStage& onStage, const char* language = "en");

// One looks through the rankings, finds the other by the number and sends a life; the other takes it and leaves.
void BecomeFriends(const std::filesystem::path& folder, const OnStage& onStage, const char* language = "en");

}  // namespace together
