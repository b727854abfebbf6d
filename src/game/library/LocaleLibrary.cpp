/*
 * Serves the texts of the current language, whole or by subject. Load fills gaps in a copy of the
 * table before the base class gets it. Texts then hands out one subject's part, which TextsOf
 * finds at compile time by looking for the section that inherits it.
 */
#include "game/library/LocaleLibrary.h"

namespace game::library {

// Some texts are younger than the others. Tables of a server that doesn't know them say something more general there.
void LocaleLibrary::Load(const std::shared_ptr<const LocaleLibData>& data) {
    if (!data) return BaseSingleDataLibrary::Load(nullptr);
    // The document is shared and const, so the gaps are filled in a copy.
    const auto texts = std::make_shared<LocaleLibData>(*data);
    auto& windows = texts->windows;
    auto& giveUp = windows.outOfTurns.confirmWindow;
    // The pairs hold references into the copy, so assigning to young changes the table itself. No
    // replacement is itself filled in here, so the order of the pairs doesn't matter.
    for (const auto& [young, old] : std::initializer_list<std::pair<std::string&, const std::string&>>{
             {giveUp.questionWithLife, giveUp.question},
             {windows.lastLevelAlert.endlessDescription, windows.lastLevelAlert.description},
             {windows.avatar.lockHint, windows.statuesCollection.lockHint},
             {windows.bank.closed, windows.alert.title},
             {windows.bank.closedDescription, windows.alert.somethingDescription},
             {windows.noRoom.title, windows.alert.title},
             {windows.noRoom.description, windows.alert.somethingDescription},
             {windows.noRoom.okBtn, windows.alert.btn}})
        if (young.empty()) young = old;
    BaseSingleDataLibrary::Load(texts);
}

template <class Subject>
const Subject& TextsOf(const LocaleLibData& all) {
    // ClanTexts is a base of the windows and ClanPanelTexts of the panels; OverlayTexts is neither
    // and gets the overlays.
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
    // Shares ownership of all texts, so a holder can go on reading the old ones after another
    // Load. The table must be loaded, as null would be dereferenced.
    return {all, &TextsOf<Subject>(*all)};
}

#define SUBJECT(Subject)                                       \
    template const Subject& TextsOf(const LocaleLibData& all); \
    template std::shared_ptr<const Subject> Texts();
// The templates are defined in this file only, so a subject used elsewhere needs its line here to
// link.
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
