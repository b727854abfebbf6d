/*
 * Holds the words for friends, mail and sign-in in SocialTexts, and those for rankings and the
 * mail's rows in SocialPanelTexts. The two are separate subjects, so whoever shows a mail window
 * with its rows needs both.
 */
#pragma once
#include "game/library/texts/Texts.h"

namespace game::library {

// Texts of friends, mail and sign-in.
struct SocialTexts {
    TEXTS(FriendInvite, friendInvite, title, findBtn, sendBtn, userId, friendId, inputDefaultText, failText, hasFriend);
    TEXTS(RemoveFriendConfirm, removeFriendConfirm, title, description);
    TEXTS(AddFriendAlert, addFriendAlert, title, description, btn);
    TEXTS(Post, post, title, takeAll);
    // One title and button for two refusals: lives are full, or the limit is used up.
    TEXTS(GetLivesAlert, getLivesAlert, title, maxLivesDescription, limitDoneDescription, btn);
    TEXTS(SocialLogin, socialLogin, footnote, title, description, privatePolicy, withLoginBtn, playBtn);
    TEXTS(FbSubscriptionError, fbSubscriptionError, title, description, okBtn);
    TEXTS(NoRoom, noRoom, title, description, okBtn);
    FIELDS(friendInvite, removeFriendConfirm, addFriendAlert, post, getLivesAlert, socialLogin, fbSubscriptionError,
           noRoom)
};

// Texts of rankings, and the mail's rows.
struct SocialPanelTexts {
    TEXTS(Leaders, leaders, players, team, friends, worldButton, countryButton, playWithFriends, inviteButton);
    // Has the name of SocialTexts::Post but holds the words of single rows; the window's title and
    // takeAll are over there.
    TEXTS(Post, post, giftDescription, livesItemTakeButton, hint);
    FIELDS(leaders, post)
};

}  // namespace game::library
