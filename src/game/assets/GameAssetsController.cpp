/*
 * Brings in the main bundles at the start as a graph of steps and keeps their factories in one
 * table by name. ContinueInitProcess builds the graph; its steps go through PreloadBundle, which
 * enters a factory in the table once its bundle is ready and has passed a check, and through
 * PreloadAssets, which reads all assets of an entered one. Accessors such as MainUi look into the
 * same table, so a step that uses one has to come after the step that fills it. Subscriptions to
 * the factories gather in _loading until disposal ends them.
 */
#include "game/assets/GameAssetsController.h"

#include "base/Log.h"
#include "core/audio/AudioController.h"
#include "core/process/CompositeProcess.h"
#include "engine/draw/Font.h"

namespace game::assets {

static constexpr int ShortestExpiration = 30;  // of downloaded bundles, in days

AssetFactoryPtr GameAssetsController::Main(const char* name) const {
    auto* factory = _mainFactories.Get(name);
    return factory ? *factory : nullptr;
}

std::shared_ptr<core::Process> GameAssetsController::ContinueInitProcess() {
    auto process = std::make_shared<core::ConditionalProcess>();
    auto& font = process->AddAsyncAction([this](const core::Action& done) {
        PreloadBundle(FONTS_EU_BUNDLE_ID, "PreloadFonts", [=, this] { ActualizeFontFallbacks(done); });
    });
    auto& ui = process->AddAsyncAction(
        [this](const core::Action& done) { PreloadBundle(MAIN_UI_BUNDLE_ID, "PreloadMainUiAssets", done); });
    auto& m3 = process->AddAsyncAction(
        [this](const core::Action& done) { PreloadBundle(MAIN_M3_BUNDLE_ID, "PreloadMainM3Assets", done); });
    auto& audio = process->AddAsyncAction([this](const core::Action& done) {
        PreloadBundle(AUDIO_SHARED_BUNDLE_ID, "PreloadAudioAssets", [=, this] {
            PreloadSharedAudiobase();
            done();
        });
    });
    auto& art = process->AddAsyncAction([this](const core::Action& done) {
        PreloadBundle(ARTDES_SHARED_BUNDLE_ID, "PreloadArtdesSharedAssets",
                      [=, this] { PreloadAssets(ArtdesShared(), done); });
    });
    // MainUi() is asked when the step runs, not when the graph is built; at that earlier moment it
    // would still be null.
    auto& allOfUi = process->AddAsyncAction([this](const core::Action& done) { PreloadAssets(MainUi(), done); });
    auto& allOfM3 = process->AddAsyncAction([this](const core::Action& done) { PreloadAssets(MainM3(), done); });
    // What the start has used just now is new again, however long nobody has played.
    auto& cache = process->AddAsyncAction([this](const core::Action& done) {
        // The setting can lengthen the 30 days but not shorten them: 7 gives 30, and 90 gives 90.
        _web.DeleteUnused(std::max(ShortestExpiration, _game.BundlesCacheExpiration()));
        done();
    });
    ui.AddRequirements(font);
    // PreloadAssets calls into the factory without a test for null, so the step that enters the
    // bundle has to be among the requirements.
    allOfUi.AddRequirements(font, ui, audio);
    allOfM3.AddRequirements(allOfUi, m3);
    // By way of allOfM3 this waits for the fonts, the interface and the audio, too, so no copy is
    // judged before its bundle has been used.
    cache.AddRequirements(allOfM3, art);
    _web.Start();
    return process;
}

// The start asks for these by their names. A bundle without them is as good as none.
static bool HasWhatTheStartNeeds(const std::string& name, IAssetFactory& factory) {
    if (name == GameAssetsController::FONTS_EU_BUNDLE_ID)
        return factory.GetFontAsset(GameAssetsController::MAIN_FONT, true) != nullptr;
    if (name == GameAssetsController::AUDIO_SHARED_BUNDLE_ID)
        return factory.GetDataAsset<core::AudioDatabase>(GameAssetsController::AUDIO_DATABASE, true) != nullptr;
    return true;
}

// On failure the alert gets a call of this same method as its closing action, so onReady runs
// after a success and not before, however many tries that takes.
void GameAssetsController::PreloadBundle(const char* name, const char* label, const core::Action& onReady) {
    const auto* item = _game.GetBundleByName(name, false);
    auto factory = GetAssetFactory(item);
    logs::Info("GameAssetController.PreloadAsset: {} in memory", item->id);
    const core::Action fail = [=, this] {
        logs::Warning("{} error", label);
        _game.OpenInternetAlertWindow(While(this, [=, this] { PreloadBundle(name, label, onReady); }));
    };
    _loading += factory->OnReady([=, this] {
        if (!HasWhatTheStartNeeds(name, *factory)) {
            // Destroyed before the next try, which would otherwise meet the same useless factory
            // again.
            DestroyAssetFactory(factory);
            return fail();
        }
        _mainFactories[name] = factory;
        logs::Info("{} bundleReady", label);
        onReady();
    });
    _loading += factory->OnError(fail);
}

void GameAssetsController::PreloadAssets(const AssetFactoryPtr& factory, core::Action onDone) {
    _loading += factory->OnPreloadAllAssets(std::move(onDone));
    factory->PreloadAllAssets();
}

// Has to run after PreloadBundle has entered the audio factory, as it does in onReady; before that
// AudioShared() is null.
void GameAssetsController::PreloadSharedAudiobase() {
    core::AudioController::AddDatabase(AudioShared()->GetDataAsset<core::AudioDatabase>(AUDIO_DATABASE));
}

// Languages whose letters the main font lacks have a font of their own, called like the language. Without it the game
// goes on as it can.
void GameAssetsController::ActualizeFontFallbacks(const core::Action& onDone) {
    auto& main = engine::Font::main;
    main = FontEu()->GetFontAsset(MAIN_FONT);
    // The exchange empties the field while handing the font over, so a later call can't remove the
    // same fallback twice.
    if (_localeFont) main->RemoveFallback(std::exchange(_localeFont, nullptr));
    const std::string locale = _game.Locale();
    // Every path from here on calls onDone, failures included, or the steps that require the fonts
    // would never begin. With "kr" the bundle is "font/kr" and the font in it "kr"; with "fr" the
    // main font is enough and it ends here.
    if (locale != "ch" && locale != "jp" && locale != "kr") return onDone();

    auto factory = GetAssetFactory(_game.GetBundleByName("font/" + locale, true));
    if (!factory) {
        logs::Error("Can't init bundle for locale : {}", locale);
        return onDone();
    }
    _loading += factory->OnReady([=, this] {
        _localeFont = factory->GetFontAsset(locale, true);
        if (_localeFont) engine::Font::main->AddFallback(_localeFont);
        onDone();
    });
    _loading += factory->OnError([=] {
        logs::Warning("ALERT: localeFactory");
        onDone();
    });
}

void GameAssetsController::PerformDispose() {
    // Comes before the table is cleared: afterwards AudioShared() is null and the database would
    // stay registered.
    if (AudioShared()) core::AudioController::RemoveDatabase(AUDIO_DATABASE);
    _loading.clear();
    _mainFactories.clear();
    AssetsController::PerformDispose();
    _instance.Clear();
}

}  // namespace game::assets
