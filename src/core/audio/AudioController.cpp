/*
 * Plays clips by name on audio sources that components share by class, and keeps them in step with
 * the player's switches. All state lies in one static struct, audio. PlayClip finds or makes a
 * source, gives it the clip and starts it only if the switch for its type is on; as the clip is
 * set either way, shared music asked for while off can start later. Init reads the switches and
 * listens for changes, which lead to PlayMusic, StopMusic or StopSounds. Fades run as Juggler
 * coroutines, so Juggler::Execute must come before music fades.
 */
#include "core/audio/AudioController.h"

#include <algorithm>
#include <map>

#include "base/Log.h"
#include "base/Text.h"
#include "core/Juggler.h"
#include "core/util/TWExtension.h"
#include "engine/scene/DataAsset.h"
#include "engine/scene/World.h"

namespace core {

using engine::AudioSource;

void AudioDatabase::Fields(engine::FieldList& list) { list.All("name, clips", name, clips); }
DATA_ASSET(AudioDatabase)

namespace {

// Ten steps cover the whole range from 0 to 1 in about one second.
constexpr int FadeSteps = 10;
constexpr float FadeStep = 0.1f;  // of the volume, and in seconds

struct SharedSource {
    engine::Ref<AudioSource> source;
    AudioController::EType type;
};
// A fade that has ended keeps its entry until StopFades drops it, so the coroutine here may be
// over already.
struct Fade {
    engine::Ref<AudioSource> source;
    Juggler::Coroutine coroutine;
    bool out;
};

struct AudioState {
    std::vector<std::shared_ptr<const AudioDatabase>> databases;
    std::map<std::string, SharedSource> sharedSources;  // by the class they were made for
    engine::Ref<engine::Object> sharedSourcesRoot;
    std::vector<Fade> fades;
    // Not owned: the object given to Init must live until Dispose, as the handler reads the
    // switches through it.
    BaseSettingsController* settings = nullptr;
    Subscription listening;
    // The switches as last seen. They are false until the first Init, so PlayClip before it sets a
    // clip without playing it.
    bool soundsEnabled = false, musicEnabled = false;
} audio;

// The typeid of a reference gives the derived class, so all components of one class come to the
// same key.
std::string ClassOf(const engine::Component& behaviour) { return text::ClassName(typeid(behaviour)); }

std::shared_ptr<const engine::AudioClip> FindClip(const std::string& clipName) {
    for (auto& database : audio.databases)
        for (auto& clip : database->clips)
            if (clip && clip->name == clipName) return clip;
    logs::Warning("Can't find clipName={} in audiobaseCatalog", clipName);
    return nullptr;
}

auto FindDatabase(const std::string& name) {
    return std::find_if(audio.databases.begin(), audio.databases.end(), [&](auto& one) { return one->name == name; });
}

// The shared source goes first, even if the object has one of its own. An entry whose source is
// gone is passed over. The result may be null, and PlayClip then makes a source.
AudioSource* FindSource(engine::Component& behaviour) {
    auto shared = audio.sharedSources.find(ClassOf(behaviour));
    if (shared != audio.sharedSources.end() && shared->second.source) return shared->second.source.Get();
    return behaviour.object.Get<AudioSource>();
}

void CreateSharedSource(const std::string& owner, AudioController::EType type) {
    if (!audio.sharedSourcesRoot) audio.sharedSourcesRoot = &engine::World::Root().AddChild("SharedAudioSources");
    auto& source = audio.sharedSourcesRoot->AddChild(owner + "_AudioSource").Add<AudioSource>();
    // Assignment replaces an entry whose source is gone, and its type with it.
    audio.sharedSources[owner] = {&source, type};
}

template <class F>
void ForEachShared(AudioController::EType type, F&& visit) {
    for (auto& [owner, shared] : audio.sharedSources)
        if (shared.type == type && shared.source) visit(*shared.source);
}

// With a target of 0.7 the volume climbs by 0.1 every 0.1 seconds and is there after about seven
// steps.
engine::Routine FadeIn(AudioSource* source, float targetVolume) {
    source->SetVolume(0);
    source->Play();
    for (int i = 0; i < FadeSteps && source->Volume() < targetVolume; ++i) {
        source->SetVolume(source->Volume() + FadeStep);
        co_await engine::Seconds(FadeStep);
    }
}

// From 0.7 the volume is at 0 after about seven steps, but the loop runs all ten, so Stop comes
// about one second after the start whatever the volume was.
engine::Routine FadeOut(AudioSource* source) {
    for (int i = 0; i < FadeSteps; ++i) {
        source->SetVolume(std::max(0.f, source->Volume() - FadeStep));
        co_await engine::Seconds(FadeStep);
    }
    source->Stop();
}

template <class Which>
void StopFades(Which which) {
    std::erase_if(audio.fades, [&](const Fade& fade) {
        // Entries whose source is gone are dropped whatever the caller asks for, so the test only
        // sees fades that still have one.
        if (fade.source && !which(fade)) return false;
        Juggler::StopCoroutine(fade.coroutine);
        return true;
    });
}

// In place of the one that may still run on it: an old fade-out would silence the new clip.
void StartFade(AudioSource& source, bool out, engine::Routine fade) {
    StopFades([&](const Fade& other) { return other.source == &source; });
    // The source owns the coroutine, which therefore ends with it and doesn't go on using its
    // pointer.
    audio.fades.push_back({&source, Juggler::StartCoroutine(&source, std::move(fade)), out});
}

void OnPlayerSettingsChanged() {
    // The event doesn't say which switch has changed, so both are compared with the copies. Sounds
    // that were cut off are not started again, while music begins anew.
    if (audio.soundsEnabled != audio.settings->IsSoundsEnabled()) {
        audio.soundsEnabled = !audio.soundsEnabled;
        if (!audio.soundsEnabled) AudioController::StopSounds();
    }
    if (audio.musicEnabled != audio.settings->IsMusicEnabled()) {
        audio.musicEnabled = !audio.musicEnabled;
        if (audio.musicEnabled)
            AudioController::PlayMusic();
        else
            AudioController::StopMusic(false);
    }
}

}  // namespace

void AudioController::Init(BaseSettingsController& settings) {
    if (audio.settings) return logs::Warning("AudioController already initialized");
    audio.settings = &settings;
    audio.soundsEnabled = settings.IsSoundsEnabled();
    audio.musicEnabled = settings.IsMusicEnabled();
    // The pointer and the copies are set before this, because the handler reads them.
    audio.listening = settings.OnChanged.Add(OnPlayerSettingsChanged);
    if (audio.musicEnabled) PlayMusic();
}

// Shared sources stay in the map, stopped, and are found again after another Init. The
// subscription is dropped before the pointer is cleared, because the handler reads through it.
void AudioController::Dispose() {
    if (!audio.settings) return logs::Error("AudioController not initialized!");
    StopSounds();
    StopMusic(true);
    audio.databases.clear();
    audio.listening.reset();
    audio.settings = nullptr;
}

// Only the same object counts as a duplicate: two databases of one name may stand side by side,
// and RemoveDatabase then takes out the first.
void AudioController::AddDatabase(std::shared_ptr<const AudioDatabase> database) {
    if (!database)
        logs::Error("Can't add AudioDatabase, target AudioDatabase is null");
    else if (std::find(audio.databases.begin(), audio.databases.end(), database) != audio.databases.end())
        logs::Warning("Can't add AudioDatabase, target AudioDatabase is exists");
    else
        audio.databases.push_back(std::move(database));
}

void AudioController::RemoveDatabase(const std::string& name) {
    auto database = FindDatabase(name);
    if (database == audio.databases.end()) return logs::Warning("Can't find Audiobase with name={}", name);
    audio.databases.erase(database);
}

void AudioController::PlayClip(engine::Component& behaviour, const std::string& clipName, float volume, bool loop,
                               EType type) {
    if (audio.databases.empty()) return logs::Warning("Audio database not loaded, try playClip: {}", clipName);
    if (!FindSource(behaviour)) {
        logs::Info("Can't play audio clip {}, AudioSource not found, create shared source", clipName);
        CreateSharedSource(ClassOf(behaviour), type);
    }
    AudioSource& source = *FindSource(behaviour);
    source.SetVolume(volume);
    source.SetLoop(loop);
    // Set even if the switch is off, so that PlayMusic has something to start on a shared source.
    // An unknown name puts null in place of the earlier clip.
    source.SetClip(FindClip(clipName));
    if (type == EType::Music && audio.musicEnabled) StartFade(source, false, FadeIn(&source, volume));
    if (type == EType::Sound && audio.soundsEnabled) source.Play();
}

void AudioController::StopClip(engine::Component& behaviour) {
    if (auto* source = FindSource(behaviour)) return source->Stop();
    logs::Warning("Can't stop audio source on monoBehaviour {}, AudioSource not found", behaviour.object.name);
}

// The answer says whether there was a clip to remove; the shared source is destroyed on request in
// either case.
bool AudioController::UnloadClip(engine::Component& behaviour, bool destroyAudioSource) {
    auto* source = FindSource(behaviour);
    bool hasClip = source && source->Clip();
    if (hasClip)
        source->SetClip(nullptr);
    else
        logs::Warning("Can't unload audio clip on monoBehaviour {}, AudioSource not found", behaviour.object.name);
    if (destroyAudioSource) DestroySharedAudioSource(behaviour);
    return hasClip;
}

void AudioController::DestroySharedAudioSource(engine::Component& behaviour) {
    auto shared = audio.sharedSources.find(ClassOf(behaviour));
    if (shared == audio.sharedSources.end())
        return logs::Warning("Can't destroy SharedAudioSource={} AudioSource not found", ClassOf(behaviour));
    // The whole child object made for the source goes; an audio source on the component's own
    // object is not touched.
    if (shared->second.source) engine::Destroy(&shared->second.source->object);
    audio.sharedSources.erase(shared);
}

void AudioController::PlayClip(AudioSource* source, const std::string& clipName, float volume, bool loop, EType type,
                               float pitch) {
    if (audio.databases.empty()) return logs::Warning("Audio database not loaded, try playClip: {}", clipName);
    if (!source) return logs::Error("Can't play audio clip {}, AudioSource is null", clipName);
    source->SetVolume(volume);
    source->SetLoop(loop);
    source->SetPitch(pitch);
    if (type == EType::Music ? audio.musicEnabled : audio.soundsEnabled)
        TWExtension::PlayMusic(*source, FindClip(clipName));
    else
        source->SetClip(FindClip(clipName));
}

void AudioController::StopClip(AudioSource* source) {
    if (source) return source->Stop();
    logs::Warning("Can't stop audio source, AudioSource not found");
}

void AudioController::PlayMusic() {
    constexpr float Volume = 0.7f;
    StopFades([](const Fade& fade) { return fade.out; });
    // Each source starts over from volume 0, even one that is playing, and climbs to 0.7 whatever
    // volume PlayClip was given.
    ForEachShared(EType::Music, [](AudioSource& source) { StartFade(source, false, FadeIn(&source, Volume)); });
}

void AudioController::StopMusic(bool forced) {
    // Fades must end first: a fade-in left running would raise the volume again after it is set to
    // 0 below.
    StopFades([&](const Fade& fade) { return forced || !fade.out; });
    ForEachShared(EType::Music, [&](AudioSource& source) {
        // A fade-out already running is replaced by one that goes on from the volume reached and
        // takes ten steps again.
        if (!forced) return StartFade(source, true, FadeOut(&source));
        source.SetVolume(0);
        source.Stop();
    });
}

void AudioController::StopSounds() {
    ForEachShared(EType::Sound, [](AudioSource& source) { source.Stop(); });
}

}  // namespace core
