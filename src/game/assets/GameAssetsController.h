#pragma once
#include "game/assets/AssetsController.h"

namespace game::assets {

// Loads the bundles that the game can't start without, and has them for everybody.
class GameAssetsController final : public AssetsController {
public:
    // What it asks of the game around it.
    class Game {
    public:
        virtual ~Game() = default;
        virtual std::string Locale() const = 0;
        virtual int BundlesCacheExpiration() const = 0;  // days after which unused copies of bundles are deleted
        virtual const shared::BundleLibItem* GetBundleByName(const std::string& name, bool nullAllowed) const = 0;
        // That something couldn't be loaded; `onClosed` tries again. No window may be there yet to say it with.
        virtual void OpenInternetAlertWindow(core::Action onClosed) = 0;
    };

    static constexpr const char* ARTDES_SHARED_BUNDLE_ID = "_shared";
    static constexpr const char* AUDIO_SHARED_BUNDLE_ID = "audio/_shared";
    static constexpr const char* MAIN_M3_BUNDLE_ID = "m3/main_m3";
    static constexpr const char* MAIN_UI_BUNDLE_ID = "ui/main_ui";
    static constexpr const char* FONTS_EU_BUNDLE_ID = "font/eu";
    static constexpr const char* MAIN_FONT = "AvertaDemoPE-ExtraBold SDF";
    static constexpr const char* AUDIO_DATABASE = "SharedAudioDatabase";

    static GameAssetsController* Instance() { return InstanceOf<GameAssetsController>::Current(); }
    GameAssetsController(Game& game, IWebBundles& web) : AssetsController(web), _game(game) {}

    // Each is null until it is ready. The first two, and the shared art, have all their assets at hand when the game
    // has started.
    AssetFactoryPtr MainUi() const { return Main(MAIN_UI_BUNDLE_ID); }
    AssetFactoryPtr MainM3() const { return Main(MAIN_M3_BUNDLE_ID); }
    AssetFactoryPtr ArtdesShared() const { return Main(ARTDES_SHARED_BUNDLE_ID); }
    AssetFactoryPtr AudioShared() const { return Main(AUDIO_SHARED_BUNDLE_ID); }
    AssetFactoryPtr FontEu() const { return Main(FONTS_EU_BUNDLE_ID); }

    std::shared_ptr<core::Process> ContinueInitProcess() override;

private:
    void PerformDispose() override;
    const shared::BundleLibItem* FindBundle(const std::string& name) const override {
        return _game.GetBundleByName(name, true);
    }
    AssetFactoryPtr Main(const char* name) const;

    // Tries until the bundle is there; the label stands in the log.
    void PreloadBundle(const char* name, const char* label, const core::Action& onReady);
    void PreloadAssets(const AssetFactoryPtr& factory, core::Action onDone);
    void PreloadSharedAudiobase();
    void ActualizeFontFallbacks(const core::Action& onDone);

    InstanceOf<GameAssetsController> _instance{this};
    Game& _game;
    // The factories of the main bundles, by the bundles' names.
    OrderedMap<std::string, AssetFactoryPtr> _mainFactories;
    std::shared_ptr<engine::Font> _localeFont;
    Subscriptions _loading;
};

}  // namespace game::assets
