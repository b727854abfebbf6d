#pragma once
#include "game/library/BaseLibrary.h"

namespace game::library {

// A record of texts, and a member of it.
#define TEXTS(Type, member, ...) \
    struct Type {                \
        std::string __VA_ARGS__; \
        FIELDS(__VA_ARGS__)      \
    } member

// All that the player reads, in the current language, by the places where it stands. The names are those of the table,
// odd spellings included. {0}, {1} and names in braces are filled in by whoever shows the text.
struct LocaleLibData {
    struct WindowsLocale {
        TEXTS(InternetAlert, internetAlert, title, subtitle);
        TEXTS(Slot, slot, title, takeButton, freeSpinWait);
        TEXTS(LanguageSettings, languageSettings, title);
        TEXTS(MainSettings, mainSettings, title, signInFBButton, signOutFBButton, signInOKButton, signOutOKButton,
              signInVKButton, signOutVKButton, languageButton, supportButton, disableChat, enableChat);
        TEXTS(StartLevel, startLevel, buyRightNow, playButton, firstBoostHint, secondBoostHint, thirdBoostHint,
              bombAndLineHint, watchBtn);
        TEXTS(Bank, bank, title, moreOffers, moreOffersBtn, discount, free, ribbonText, notEnough,
              notEnoughDescription);
        TEXTS(Quit, quit, description);
        struct OutOfTurns {
            std::string title, conditions, addTurns, postBtn, adBtn, buyBtn;
            TEXTS(ConfirmWindow, confirmWindow, title, question, cancel, apply);
            FIELDS(title, conditions, addTurns, postBtn, adBtn, buyBtn, confirmWindow)
        } outOfTurns;
        TEXTS(Profile, profile, title, level, stars, collectionButton, boundHint, clanJoinDescription, clanJoinBtn);
        TEXTS(RestoreLives, restoreLives, title, byDescription, adsDescription, adsBtn, buyBtn);
        TEXTS(StatuesCollection, statuesCollection, title, lockHint);
        TEXTS(Statue, statue, uncharm, getButton, needOpenLevel, needOpenLevels, help);
        TEXTS(LoadingScreen, loadingScreen, title);
        TEXTS(ExitLevel, exitLevel, title, exitButton, description, infinityLivesDescription);
        TEXTS(LivesInfinityEnoughWindow, livesInfinityEnoughWindow, title, exitButton, description);
        TEXTS(LevelDone, levelDone, title, playBtn);
        TEXTS(LevelFailed, levelFailed, title, level, selectBoosters, replayButton);
        TEXTS(Adv, adv, title, btnText, description, timeDescription);
        TEXTS(UpdateReward, updateReward, takeButton);
        TEXTS(FriendInvite, friendInvite, title, findBtn, sendBtn, userId, friendId, inputDefaultText, failText,
              hasFriend);
        TEXTS(Confirm, confirm, title, description, cancel, confirm);
        TEXTS(RemoveFriendConfirm, removeFriendConfirm, title, description);
        TEXTS(AddFriendAlert, addFriendAlert, title, description, btn);
        TEXTS(LevelFailedByMech, levelFailByMech, timerBombTitle, timerBombDescription, conditionLabel, snitchTitle,
              snitchDescription);
        TEXTS(ClanJoinAlert, clanJoinAlert, title, button, notEnoughStarsDescription, alreadyInClanDescription,
              maxMemberDescription, clanDoesNotExistDescription, alredySendClanJoin, didNotReachRequiredLevel,
              didotReachRequiredLevel, userIsAlreadyInClanDescription);
        TEXTS(ClanInfo, clanInfo, title, button, clanHeadLabel);
        TEXTS(ClanMembers, clanMembers, title, description, btn);
        TEXTS(Alert, alert, title, internetDescription, somethingDescription, serverError, btn, serverErrorButton);
        TEXTS(ClanLeaveConfirm, clanLeaveConfirm, description);
        TEXTS(RateUsStars, rateUsStars, title, description);
        TEXTS(RateUsReview, rateUsReview, title, description, tellBtn, notNowBtn);
        TEXTS(RateUsWithoutStars, rateUsWithoutStars, title, description, badBtn, goodBtn);
        TEXTS(RateUsDrop, rateUsDrop, title, description);
        TEXTS(Frame, frame, title, choosedItem, framesTab, avatarsTab, purchasedItem);
        TEXTS(Avatar, avatar, title, choosedItem, availableItem, notAvailableItem, purchasedItem);
        TEXTS(ChangeRankConfrim, changeRankConfirm, clanLeaderChangeTitle, clanLeaderChangeDescription);
        TEXTS(AssetsUpdate, assetsUpdate, title, description, completeDescription, errorDescription, startBtn, pauseBtn,
              playBtn, repeatBtn);
        TEXTS(AdsAlert, adsAlert, title, description, btn);
        TEXTS(LastLevelAlert, lastLevelAlert, title, description, btn);
        TEXTS(FbSubscriptionError, fbSubscriptionError, title, description, okBtn);
        TEXTS(Post, post, title, takeAll);
        TEXTS(GetLivesAlert, getLivesAlert, title, maxLivesDescription, limitDoneDescription, btn);
        TEXTS(SetUserName, setUserName, title, userNameTitle, saveButton, cancelButton);
        TEXTS(ClanGerald, clanGerald, title);
        TEXTS(Clans, clans, title);
        TEXTS(Daily, daily, title, description, takeBtn, takeWithBonusBtn, day);
        TEXTS(OtherPlayerStatuesCollection, otherPLayerStatues, title);
        TEXTS(TurnsBankAction, turnsBankAction, title, additionalTurns, bankBtn);
        TEXTS(SessionAlert, sessionAlert, title, subtitle);
        TEXTS(FatalErrorAlert, fatalErrorAlert, title, subtitle);
        TEXTS(WithImageBankAction, withImageBankAction, title, marketTitle, sale);
        TEXTS(SingleSpecialOffer, singleSpecialOffer, closeBtn, timerDescription);
        TEXTS(ChestForLevel, chestForLevel, title, description, nextBtn);
        TEXTS(ChestForStars, chestForStars, title, description, nextBtn);
        TEXTS(BoostBankBuy, boostBankBuy, title, bankBtn);
        TEXTS(SocialLogin, socialLogin, footnote, title, description, privatePolicy, withLoginBtn, playBtn);
        TEXTS(AutoEvent, autoEvent, btn);
        TEXTS(PiggySpecialOffer, piggy, completeDescription, notCompleteDescription);
        TEXTS(WebGLSaveData, webGLSaveData, title, subtitle);
        TEXTS(PendingPurchases, pendingPurchases, title, description);
        FIELDS(internetAlert, slot, languageSettings, mainSettings, startLevel, bank, quit, outOfTurns, profile,
               restoreLives, statuesCollection, statue, loadingScreen, exitLevel, livesInfinityEnoughWindow, levelDone,
               levelFailed, adv, updateReward, friendInvite, confirm, removeFriendConfirm, addFriendAlert,
               levelFailByMech, clanJoinAlert, clanInfo, clanMembers, alert, clanLeaveConfirm, rateUsStars,
               rateUsReview, rateUsWithoutStars, rateUsDrop, frame, avatar, changeRankConfirm, assetsUpdate, adsAlert,
               lastLevelAlert, fbSubscriptionError, post, getLivesAlert, setUserName, clanGerald, clans, daily,
               otherPLayerStatues, turnsBankAction, sessionAlert, fatalErrorAlert, withImageBankAction,
               singleSpecialOffer, chestForLevel, chestForStars, boostBankBuy, socialLogin, autoEvent, piggy,
               webGLSaveData, pendingPurchases)
    } windows;
    struct PanelsLocale {
        TEXTS(LivesLocale, lives, hint, all);
        TEXTS(ProfileLocale, profile, hint);
        TEXTS(FullscreenLocale, fullscreen, hint);
        TEXTS(HardCurrencyLocale, hardCurrency, hint);
        TEXTS(SettingsLocale, settings, hint, soundHint, musicHint, exitHint);
        TEXTS(CurrencyEditor, currencyEditor, thnd, mio, yard);
        TEXTS(Leaders, leaders, players, team, friends, worldButton, countryButton, playWithFriends, inviteButton);
        struct Clan {
            std::string chat, team, search, clansBtn, createBtn, playerHaveBeenKicked;
            TEXTS(CreateClan, createClan, title, clanName, clanNamePlaceholder, description, descriptionPlaceholder,
                  requiredLvl, commandType, createButton, selectIconButton, teamTypeOpened, teamTypeClosed,
                  wrongDataPopup, emptyNamePopup, createVer, createHor);
            TEXTS(ChatPanel, chatPanel, online, writeMessage, sendButton, sendHint, canAskLifeLabel, cantAskLifeLabel,
                  messageCharacterLimit);
            TEXTS(ClanInfo, clanInfo, teamScore, members, weeklyDonate, requiredLevel, teamType, settingsButton,
                  leaveButton, teamTypeOpened, teamTypeClosed, memberRank0, memberRank1, memberRank2,
                  leaderCantLeavePopup, exp, joinBtn);
            TEXTS(ClanSearch, clanSearch, searchButton, searchDescription, enterName, notFoundPopup);
            TEXTS(ClansList, clanList, title, requestSentPopup);
            TEXTS(ClanLocked, clanLocked, title, beat, level20, toUnlock, teams, createOrJoin, heartText, bowlsText,
                  chatText, turnText);
            TEXTS(ClanChangeSettings, settings, saveBtn);
            TEXTS(ChatMessage, chatMessage, systemJoin, systemLeave, systemUp, systemDown, helpGet, helpLives,
                  helpTurns, helpBtn, usualMessagePlayerSend, joinTitle);
            TEXTS(ClanSettings, clanSettings, title, members, membersBtn);
            FIELDS(chat, team, search, clansBtn, createBtn, playerHaveBeenKicked, createClan, chatPanel, clanInfo,
                   clanSearch, clanList, clanLocked, settings, chatMessage, clanSettings)
        } clan;
        TEXTS(Post, post, giftDescription, livesItemTakeButton, hint);
        TEXTS(AdvLocale, ads, hint);
        TEXTS(BundleUpdateLocale, bundleUpdate, hint);
        TEXTS(SlotLocale, slot, hint);
        TEXTS(StatuesLocale, statues, hint);
        TEXTS(GamePanelLocale, gamePanel, postHint, bankHint, navigatorHint, playHint, topHint, clansHint);
        TEXTS(LevelBoostsLocale, levelBoosts, whiplashHint, crystallizationHint, pawHint, turnHint, maulHint, broomHint,
              disabledHint);
        TEXTS(ChestForLevel, chestForLevel, title, description, btn);
        TEXTS(ChestForStars, chestForStars, title, description);
        TEXTS(BoostInfo, boostInfo, crystallization, paw, whip, description, revertTurn, broom, shovel, maul);
        TEXTS(Piggy, piggy, hint);
        FIELDS(lives, profile, fullscreen, hardCurrency, settings, currencyEditor, leaders, clan, post, ads,
               bundleUpdate, slot, statues, gamePanel, levelBoosts, chestForLevel, chestForStars, boostInfo, piggy)
    } panels;
    struct OverlaysLocale {
        TEXTS(Welcome, welcome, playBtn, fbBtn);
        TEXTS(Comics, comics, newLocation, button);
        TEXTS(Popup, popup, noMoves, reshuffle, oneMoreGoal, comboEffect, multiMatch);
        TEXTS(Tap, tap, tapSkip);
        TEXTS(Reward, reward, title, btn);
        TEXTS(ZoneReward, zoneReward, title, descriptionZonePassed, btn, adsBtn);
        TEXTS(LevelComplete, levelComplete, top, bottom);
        TEXTS(LevelStart, levelStart, title);
        TEXTS(PiggyInfo, piggyInfo, title, description, firstInfo, secondInfo, thirdInfo, closeBtn);
        FIELDS(welcome, comics, popup, tap, reward, zoneReward, levelComplete, levelStart, piggyInfo)
    } overlays;
    TEXTS(PopupLocale, popus, noInternet, lockedLevel);
    TEXTS(TutorialLocale, tutorial, tapToSkip);
    struct SharedLocale {
        std::string alphabet;
        TEXTS(SharedTime, time, seconds, minutes, hours, days);
        FIELDS(alphabet, time)
    } shared;
    FIELDS(windows, panels, overlays, popus, tutorial, shared)
};

#undef TEXTS

class LocaleLibrary final : public BaseSingleDataLibrary<LocaleLibrary, LocaleLibData> {
public:
    using BaseSingleDataLibrary::BaseSingleDataLibrary;

    const std::shared_ptr<const LocaleLibData>& Locale() const { return Data(); }
};

}  // namespace game::library
