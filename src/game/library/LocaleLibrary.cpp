#include "game/library/LocaleLibrary.h"

namespace game::library {

template <class Subject>
const Subject& TextsOf(const LocaleLibData& all) {
    if constexpr (std::is_base_of_v<Subject, LocaleLibData::WindowsLocale>)
        return all.windows;
    else if constexpr (std::is_base_of_v<Subject, LocaleLibData::PanelsLocale>)
        return all.panels;
    else
        return all.overlays;
}

template <class Subject>
std::shared_ptr<const Subject> Texts() {
    const auto& all = LocaleLibrary::Instance()->Locale();
    return {all, &TextsOf<Subject>(*all)};
}

#define SUBJECT(Subject)                                       \
    template const Subject& TextsOf(const LocaleLibData& all); \
    template std::shared_ptr<const Subject> Texts();
SUBJECT(AlertTexts)
SUBJECT(ClanTexts)
SUBJECT(ClanPanelTexts)
SUBJECT(GiftTexts)
SUBJECT(HudTexts)
SUBJECT(LevelTexts)
SUBJECT(OfferTexts)
SUBJECT(OverlayTexts)
SUBJECT(ProfileTexts)
SUBJECT(ShopTexts)
SUBJECT(SocialTexts)
SUBJECT(SocialPanelTexts)
#undef SUBJECT

}  // namespace game::library
