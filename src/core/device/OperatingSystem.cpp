/*
 * Answers questions about the system and the build, mostly by passing them to the device plug-in
 * as text and turning the answer into the type wanted. One object serves the whole program; the
 * first Initialize makes it and so fixes the platform names. Info calls Initialize too, with the
 * default platform, so a game for another store must call Initialize before anything asks for a
 * fact.
 */
#include "core/device/OperatingSystem.h"

#include <algorithm>

#include "base/Text.h"
#include "core/device/Plugins.h"
#include "engine/Screen.h"
#include "engine/device/Machine.h"

namespace core {
namespace {

struct PlatformNames {
    const char *own, *external;
};
// In the order of the Platform enum, whose value is the index here: Samsung is 2 and gives
// "SamsungOS" and "sgs". A new platform needs its row at the same place.
constexpr PlatformNames Names[] = {{"AndroidOS", "and"}, {"AmazonOS", "az"}, {"SamsungOS", "sgs"}};

// By their codes.
constexpr std::pair<std::string_view, const char*> Languages[] = {
    {"ar", "Arabic"},     {"be", "Belarusian"}, {"bg", "Bulgarian"}, {"cs", "Czech"},      {"da", "Danish"},
    {"de", "German"},     {"el", "Greek"},      {"en", "English"},   {"es", "Spanish"},    {"et", "Estonian"},
    {"fi", "Finnish"},    {"fr", "French"},     {"he", "Hebrew"},    {"hu", "Hungarian"},  {"id", "Indonesian"},
    {"it", "Italian"},    {"ja", "Japanese"},   {"ko", "Korean"},    {"lt", "Lithuanian"}, {"lv", "Latvian"},
    {"nb", "Norwegian"},  {"nl", "Dutch"},      {"nn", "Norwegian"}, {"no", "Norwegian"},  {"pl", "Polish"},
    {"pt", "Portuguese"}, {"ro", "Romanian"},   {"ru", "Russian"},   {"sk", "Slovak"},     {"sl", "Slovenian"},
    {"sv", "Swedish"},    {"th", "Thai"},       {"tr", "Turkish"},   {"uk", "Ukrainian"},  {"vi", "Vietnamese"},
    {"zh", "Chinese"},
};

class PluginOperatingSystem final : public IOperatingSystemInfo {
public:
    // The answer is dropped; the call is made for what it does in the plug-in.
    explicit PluginOperatingSystem(PlatformNames names) : _names(names) { Ask("UpdateNetworkInfo"); }

    // An answer that is empty or no number counts as 0, as it does for the volume.
    int SdkVersion() const override { return text::ToNumber<int>(Ask("APIVersion")).value_or(0); }
    std::string VersionCode() const override { return Ask("GetVersionCode"); }
    std::string Name() const override { return _names.own; }
    std::string Version() const override { return engine::machine::OperatingSystem(); }
    std::string BundleVersion() const override { return Ask("GetBundleVersion"); }
    std::string SystemVersion() const override { return {}; }
    std::string SystemLanguage() const override { return Ask("GetSystemLanguage"); }
    float SystemVolume() const override { return text::ToNumber<float>(Ask("GetSystemVolume")).value_or(0); }
    std::string ExternalPlatformName() const override { return _names.external; }
    std::string DeviceModel() const override { return engine::machine::Model(); }
    std::string Resolution() const override {
        const engine::Vec2 size = engine::Screen::Instance().Size();
        // The sizes are floats; the casts cut off fractions, so that the text has whole pixels.
        return fmt::format("{}x{}", static_cast<int>(size.x), static_cast<int>(size.y));
    }
    std::string EngineVersion() const override { return EngineVersionText; }
    // A bundle version "1.3" and a version code "1" give "1.3.1".
    std::string GameVersion() const override { return BundleVersion() + "." + VersionCode(); }

private:
    static constexpr const char* EngineVersionText = "1.0";
    static std::string Ask(const char* method) { return AskPlugin(DeviceInfoDelegate, method); }

    const PlatformNames _names;
};

std::unique_ptr<IOperatingSystemInfo>& Current() {
    static std::unique_ptr<IOperatingSystemInfo> info;
    return info;
}

}  // namespace

void OperatingSystem::Initialize(Platform platform) {
    if (!Current()) Current() = std::make_unique<PluginOperatingSystem>(Names[static_cast<size_t>(platform)]);
}

const IOperatingSystemInfo& OperatingSystem::Info() {
    Initialize();
    return *Current();
}

std::string OperatingSystem::LanguageName(const char* unlisted) {
    const std::string code = Info().SystemLanguage();
    // Only the part before a region or script is looked up: "pt-BR" and "pt_BR" both become "pt",
    // which gives "Portuguese". A code without a separator is taken whole. Case matters, so "PT"
    // is not found.
    const auto found = std::ranges::find(Languages, code.substr(0, code.find_first_of("-_")),
                                         &std::pair<std::string_view, const char*>::first);
    // An empty or unknown code gives the caller's text, which must not be null then, as a string
    // is made of it.
    return found == std::end(Languages) ? unlisted : found->second;
}

}  // namespace core
