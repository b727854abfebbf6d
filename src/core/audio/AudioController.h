#pragma once
#include <memory>
#include <string>
#include <vector>

#include "core/audio/BaseSettingsController.h"
#include "engine/device/AudioSource.h"

namespace core {

// A list of clips by name, which comes with the content.
struct AudioDatabase {
    std::string name;
    std::vector<std::shared_ptr<const engine::AudioClip>> clips;

    void Fields(engine::FieldList& list);
};

// Sounds and music by name, as the player's switches allow. A component plays on the source that its class shares;
// while there is none, on the audio source of its object; without that, one for the class is made. Music fades in and
// out.
class AudioController {
public:
    enum class EType { Sound, Music };  // what a shared source plays; that never changes

    static void Init(BaseSettingsController& settings);  // follows the player's switches until Dispose
    static void Dispose();

    // Of several databases the first one that has a clip gives it.
    static void AddDatabase(std::shared_ptr<const AudioDatabase> database);
    static void RemoveDatabase(const std::string& name);

    static void PlayClip(engine::Component& behaviour, const std::string& clipName, float volume, bool loop,
                         EType type);
    static void StopClip(engine::Component& behaviour);
    static bool UnloadClip(engine::Component& behaviour, bool destroyAudioSource);
    static void DestroySharedAudioSource(engine::Component& behaviour);

    // On a source of the caller, without fades; the switches don't touch it later.
    static void PlayClip(engine::AudioSource* source, const std::string& clipName, float volume, bool loop, EType type,
                         float pitch);
    static void StopClip(engine::AudioSource* source);

    // These change all shared sources of that type.
    static void PlayMusic();             // plays all music from its beginning
    static void StopMusic(bool forced);  // stops all music, at once if forced, else fading out
    static void StopSounds();
};

}  // namespace core
