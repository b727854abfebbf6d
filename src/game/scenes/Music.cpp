/*
 * Keeps one owner object for all music and starts each requested piece on it.
 */
#include "game/scenes/Music.h"

#include "core/audio/AudioController.h"
#include "engine/Random.h"
#include "engine/scene/World.h"

namespace game::scenes {

namespace {
class Music final : public engine::Component {};
}  // namespace

void PlayMusic(const std::string& clipName) {
    static engine::Ref<Music> music;
    // The owner hangs on the world's root, not on the asking scene, so unloading that scene
    // doesn't remove it.
    if (!music) music = &engine::World::Root().AddChild("Music").Add<Music>();
    core::AudioController::PlayClip(*music, clipName, 0.7f, true, core::AudioController::EType::Music);
}

void PlayMapMusic() { PlayMusic(engine::random::Below(2) == 0 ? "map_theme_2_1" : "map_theme_1_1"); }

}  // namespace game::scenes
