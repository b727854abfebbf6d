/*
 * Holds the words for the panels around map and level, mostly hints of single buttons, with a
 * record for each panel. A record that has just one hint is still a record, so it can gain strings
 * without moving the first.
 */
#pragma once
#include "game/library/texts/Texts.h"

namespace game::library {

// Texts of the panels around map and level.
struct HudTexts {
    TEXTS(LivesLocale, lives, hint, all);
    TEXTS(ProfileLocale, profile, hint);
    TEXTS(FullscreenLocale, fullscreen, hint);
    TEXTS(HardCurrencyLocale, hardCurrency, hint);
    TEXTS(SettingsLocale, settings, hint, soundHint, musicHint, exitHint);
    TEXTS(CurrencyEditor, currencyEditor, thnd, mio, yard);
    TEXTS(AdvLocale, ads, hint);
    TEXTS(BundleUpdateLocale, bundleUpdate, hint);
    TEXTS(SlotLocale, slot, hint);
    TEXTS(StatuesLocale, statues, hint);
    // One hint for each button of the panel; they share a record, while the other buttons have
    // their own.
    TEXTS(GamePanelLocale, gamePanel, postHint, bankHint, navigatorHint, playHint, topHint, clansHint);
    // Boosts are worded here and again in boostInfo, under different names: whiplashHint here is
    // whip there, and shovel has no hint here.
    TEXTS(LevelBoostsLocale, levelBoosts, whiplashHint, crystallizationHint, pawHint, turnHint, maulHint, broomHint,
          disabledHint);
    TEXTS(ChestForLevel, chestForLevel, title, description, btn);
    TEXTS(ChestForStars, chestForStars, title, description);
    TEXTS(BoostInfo, boostInfo, crystallization, paw, whip, description, revertTurn, broom, shovel, maul);
    TEXTS(Piggy, piggy, hint);
    FIELDS(lives, profile, fullscreen, hardCurrency, settings, currencyEditor, ads, bundleUpdate, slot, statues,
           gamePanel, levelBoosts, chestForLevel, chestForStars, boostInfo, piggy)
};

}  // namespace game::library
