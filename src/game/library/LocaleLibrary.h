#pragma once
#include "game/library/BaseLibrary.h"
#include "game/library/texts/AlertTexts.h"
#include "game/library/texts/ClanTexts.h"
#include "game/library/texts/GiftTexts.h"
#include "game/library/texts/HudTexts.h"
#include "game/library/texts/LevelTexts.h"
#include "game/library/texts/OfferTexts.h"
#include "game/library/texts/OverlayTexts.h"
#include "game/library/texts/ProfileTexts.h"
#include "game/library/texts/ShopTexts.h"
#include "game/library/texts/SocialTexts.h"

namespace game::library {

// All that the player reads, in the current language, by the places where it stands. The names are those of the table,
// odd spellings included. {0}, {1} and names in braces are filled in by whoever shows the text.
struct LocaleLibData {
    struct WindowsLocale : AlertTexts,
                           LevelTexts,
                           ShopTexts,
                           OfferTexts,
                           GiftTexts,
                           ProfileTexts,
                           ClanTexts,
                           SocialTexts {
        FIELDS_OF(AlertTexts, LevelTexts, ShopTexts, OfferTexts, GiftTexts, ProfileTexts, ClanTexts, SocialTexts)
    };
    struct PanelsLocale : HudTexts, ClanPanelTexts, SocialPanelTexts {
        FIELDS_OF(HudTexts, ClanPanelTexts, SocialPanelTexts)
    };
    WindowsLocale windows;
    PanelsLocale panels;
    OverlayTexts overlays;
    TEXTS(PopupLocale, popus, noInternet, lockedLevel);
    TEXTS(TutorialLocale, tutorial, tapToSkip);
    struct SharedLocale {
        std::string alphabet;
        TEXTS(SharedTime, time, seconds, minutes, hours, days);
        FIELDS(alphabet, time)
    } shared;
    FIELDS(windows, panels, overlays, popus, tutorial, shared)
};

class LocaleLibrary final : public BaseSingleDataLibrary<LocaleLibrary, LocaleLibData> {
public:
    using BaseSingleDataLibrary::BaseSingleDataLibrary;

    void Load(const std::shared_ptr<const LocaleLibData>& data);
    const std::shared_ptr<const LocaleLibData>& Locale() const { return Data(); }
};

}  // namespace game::library
