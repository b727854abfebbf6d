/*
 * Holds the words for teams in two subjects, which are asked for separately: ClanTexts for windows
 * of their own, ClanPanelTexts for the pages inside the team window. Both are trees of plain
 * strings with no logic. Some record names occur in both, but they are nested types and have
 * nothing in common.
 */
#pragma once
#include "game/library/texts/Texts.h"

namespace game::library {

// Texts of teams: the windows.
struct ClanTexts {
    TEXTS(Clans, clans, title);
    // Another type than ClanInfo in ClanPanelTexts::Clan, with other strings.
    TEXTS(ClanInfo, clanInfo, title, button, clanHeadLabel);
    TEXTS(ClanMembers, clanMembers, title, description, btn);
    TEXTS(ClanGerald, clanGerald, title);
    TEXTS(ClanJoinAlert, clanJoinAlert, title, button, notEnoughStarsDescription, alreadyInClanDescription,
          maxMemberDescription, clanDoesNotExistDescription, alredySendClanJoin, didNotReachRequiredLevel,
          didotReachRequiredLevel, userIsAlreadyInClanDescription);
    TEXTS(ClanLeaveConfirm, clanLeaveConfirm, description);
    TEXTS(ChangeRankConfrim, changeRankConfirm, clanLeaderChangeTitle, clanLeaderChangeDescription);
    FIELDS(clans, clanInfo, clanMembers, clanGerald, clanJoinAlert, clanLeaveConfirm, changeRankConfirm)
};

// Texts of teams: the pages of their window.
struct ClanPanelTexts {
    // Written out by hand, since it mixes loose strings with records, and TEXTS can declare only
    // strings.
    struct Clan {
        // These belong to no page's record, so each has to be named again in the FIELDS below.
        std::string chat, team, search, clansBtn, createBtn, playerHaveBeenKicked;
        TEXTS(CreateClan, createClan, title, clanName, clanNamePlaceholder, description, descriptionPlaceholder,
              requiredLvl, commandType, createButton, selectIconButton, teamTypeOpened, teamTypeClosed, wrongDataPopup,
              emptyNamePopup, createVer, createHor);
        TEXTS(ChatPanel, chatPanel, online, writeMessage, sendButton, sendHint, canAskLifeLabel, cantAskLifeLabel,
              messageCharacterLimit);
        // teamTypeOpened and teamTypeClosed stand in createClan as well; they are separate
        // strings, so new wording has to go into both. The ranks are three named strings and not a
        // list, so whoever has a rank's number must pick the member.
        TEXTS(ClanInfo, clanInfo, teamScore, members, weeklyDonate, requiredLevel, teamType, settingsButton,
              leaveButton, teamTypeOpened, teamTypeClosed, memberRank0, memberRank1, memberRank2, leaderCantLeavePopup,
              exp, joinBtn);
        TEXTS(ClanSearch, clanSearch, searchButton, searchDescription, enterName, notFoundPopup);
        TEXTS(ClansList, clanList, title, requestSentPopup);
        TEXTS(ClanLocked, clanLocked, title, beat, level20, toUnlock, teams, createOrJoin, heartText, bowlsText,
              chatText, turnText);
        TEXTS(ClanChangeSettings, settings, saveBtn);
        TEXTS(ChatMessage, chatMessage, systemJoin, systemLeave, systemUp, systemDown, helpGet, helpLives, helpTurns,
              helpBtn, usualMessagePlayerSend, joinTitle);
        TEXTS(ClanSettings, clanSettings, title, members, membersBtn);
        FIELDS(chat, team, search, clansBtn, createBtn, playerHaveBeenKicked, createClan, chatPanel, clanInfo,
               clanSearch, clanList, clanLocked, settings, chatMessage, clanSettings)
    } clan;
    // The one field here is clan, so each page lies a level deeper than in other subjects:
    // clan.chatPanel.online.
    FIELDS(clan)
};

}  // namespace game::library
