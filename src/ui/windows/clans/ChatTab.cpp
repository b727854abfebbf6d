/*
 * Shows the clan's chat, the line being typed and the button that asks for lives. A chat update
 * runs UpdateData, which renews the rows, the text field and the button. The field holds messages
 * that didn't arrive, joined by blanks, and behind them what the player types. The saved
 * ProgressMessage mirrors the whole field and Unheard lists the lines in front; OnTyped and
 * ShowUnheard have to keep the two in step. Sending a message or asking for lives ends with a new
 * request for the clan.
 */
#include "ui/windows/clans/ChatTab.h"

#include <algorithm>

#include "base/Text.h"
#include "base/TypedText.h"
#include "engine/scene/Fields.h"
#include "game/library/ControlLibrary.h"
#include "game/library/TimeUtil.h"
#include "game/player/Player.h"
#include "game/shared/NameOf.h"
#include "ui/components/people/TypedLabel.h"
#include "ui/framework/PopUpMessagePanel.h"

namespace ui {

using game::meta::ClanController;
using HelpType = game::library::ClanHelpRequestType;

COMPONENT(ChatTab, ClanTab, _clanLabel, _onlineLabel, Optional(_writeMessageLabel), _canAskLifeLabel, _cantAskLifeLabel,
          _writeMessageValue, _sendBtn, _sendBtnHint, _emblem, _askLivesBtn, _scrollRect, _clanChatMessage)

static int MostLetters() { return game::library::ControlLibrary::Instance()->Client()->clan.messageCharacterLimit; }

void ChatTab::Load(const IWindowArgs&) {
    const auto& texts = Locale().chatPanel;
    _writeMessageValue->SetLimit(MostLetters());
    _sendBtnHint->SetText(texts.sendHint);
    _sendBtn->SetText(texts.sendButton);
    // Marked Optional in the field list above, so it may be missing.
    if (_writeMessageLabel) _writeMessageLabel->SetText(texts.writeMessage);
    _canAskLifeLabel->SetText(texts.canAskLifeLabel);
    _cantAskLifeLabel->SetText(texts.cantAskLifeLabel);
}

void ChatTab::Enabled() {
    ClanTab::Enabled();
    // Still set if no end of editing has come since the field was last selected: the player then
    // goes on typing where they were.
    if (SaveStruct().ChatTabSaveStuct.MessageInProgress) _writeMessageValue->Select();
    UpdateMain();
    UpdateData();
    ShowNewest();
}

void ChatTab::AttachListeners() {
    listeners += Clans().Chat().OnChatUpdate.Add([this] { UpdateData(); });
    listeners += Clans().Chat().OnJoinUpdate.Add([this] { ShowNewest(); });
    listeners += _writeMessageValue->OnChanged.Add([this](const std::string& text) { OnTyped(text); });
    listeners += _writeMessageValue->OnSelect.Add([this] { SaveStruct().ChatTabSaveStuct.MessageInProgress = true; });
    listeners += _writeMessageValue->OnEndEdit.Add(
        [this](const auto&) { SaveStruct().ChatTabSaveStuct.MessageInProgress = false; });
    listeners += _writeMessageValue->OnEnter.Add([this] { OnSendMessageClick(); });
    listeners += _sendBtn->OnClick.Add([this](auto&) { OnSendMessageClick(); });
    listeners += _askLivesBtn->OnClick.Add([this](auto&) { OnAskLivesBtnClick(); });
}

// A copy is passed because OnTyped assigns to ProgressMessage, and would otherwise change the very
// string the field is being given.
void ChatTab::UpdateMain() { _writeMessageValue->SetText(std::string(SaveStruct().ChatTabSaveStuct.ProgressMessage)); }

// ---- What is said

void ChatTab::UpdateData() {
    const bool isActive = Clans().ChatIsActive();
    _sendBtnHint->SetEnabled(!isActive);
    isActive ? _sendBtn->Unlock() : _sendBtn->Lock();
    // The send button is settled before this, so it is also right without a clan. What follows
    // needs one, since CurrentClan is dereferenced.
    if (!Clans().InClan()) return;
    const Clan& clan = *Clans().CurrentClan();
    ShowMessages();
    ShowUnheard();
    _onlineLabel->SetText(fmt::format("{}: {}", Locale().chatPanel.online, OfMostMembers(clan.membersOnline)));
    ShowName(*_clanLabel, game::shared::ClanNameOf(clan.title));
    _emblem->Show(clan.icon);
    SetButtons();
}

// Who reads older ones keeps them where they are, though all rows stand on the newest one.
void ChatTab::ShowMessages() {
    // Finds the lowest row above the bottom edge of the view, renews the rows, and moves the
    // content by as much as that row has moved. At place.y = -300 with rows at 500, 350, 200 and
    // 0, it is the one at 350. If a new message lifts it to 430, the content goes to -380, and the
    // row stays 50 above the edge.
    engine::Rectangle& all = *_scrollRect->Content();
    const engine::Vec2 place = all.AnchoredPosition();
    const auto height = [](const auto& row) { return row->object.transform.Position().y; };
    const auto lowestSeen =
        std::find_if(_rows.rbegin(), _rows.rend(), [&](auto& row) { return height(row) > -place.y; });
    // Within one unit of the newest message nobody is reading older ones, and the view isn't
    // corrected.
    const bool isRead = place.y < -1 && lowestSeen != _rows.rend();
    const engine::Ref<ClanChatMessage> read = isRead ? *lowestSeen : nullptr;
    const float before = read ? height(read) : 0;
    UpdateRows();
    // Tested again because UpdateRows may have destroyed this very row, if its message has left
    // the chat.
    if (read) all.SetAnchoredPosition(place + engine::Vec2{0, before - height(read)});
}

// Rows stay as long as what they show is there: an answer that brings nothing new costs nothing.
void ChatTab::UpdateRows() {
    const auto& chat = Clans().Chat();
    const auto count = static_cast<size_t>(chat.MessageCount());
    const auto isShown = [&](size_t row, size_t message) {
        return row < _rows.size() && _rows[row]->Shows(chat.GetMessage(static_cast<int>(message)));
    };
    // Messages that have left the chat are the oldest, so rows go from the front until the first
    // one fits. With rows A B C and messages B C D, A goes. An empty chat clears all rows, and the
    // count is checked first so that message 0 isn't asked for then.
    while (!_rows.empty() && (count == 0 || !isShown(0, 0))) {
        Destroy(&_rows.front()->object);
        _rows.erase(_rows.begin());
    }
    // Counts the rows that still fit from the front: B and C in that example, so a single row is
    // made for D. Rows behind the first difference are replaced.
    size_t same = 0;
    while (same < count && isShown(same, same)) ++same;
    // The objects are destroyed before resize, which by itself would just drop the references to
    // them.
    for (size_t i = same; i < _rows.size(); ++i) Destroy(&_rows[i]->object);
    _rows.resize(same);
    for (size_t i = same; i < count; ++i)
        _rows.emplace_back(_clanChatMessage->Instantiate(_scrollRect->Content()->object).Get<ClanChatMessage>());
    for (size_t i = 0; i < count; ++i) _rows[i]->Load(chat.GetMessage(static_cast<int>(i)));
}

void ChatTab::ShowNewest() {
    // The wait lets rows added in this frame take their places first. Whether the player holds the
    // list is asked when the call runs, not now, so a drag begun in between isn't interrupted.
    core::Juggler::InvokeAfterWaitFrame(
        this,
        [this] {
            if (!_scrollRect->IsHeld()) _scrollRect->SetPosition({0, 0});
        },
        1);
}

// ---- What the player says

void ChatTab::OnTyped(std::string text) {
    auto& kept = SaveStruct().ChatTabSaveStuct;
    const std::string unheard = text::Join(kept.Unheard, " ");
    // Only what stands behind them may have more letters than there is room for.
    if (static_cast<int>(text::Length(text)) > MostLetters() && !text.starts_with(unheard))
        return _writeMessageValue->SetText(std::string(kept.ProgressMessage));
    // Who deletes as far as the blank behind them goes on with them as with letters of their own.
    const bool isJoined = text.size() < kept.ProgressMessage.size() && text.size() > unheard.size() &&
                          (text[unheard.size()] != ' ' || text.size() == unheard.size() + 1);
    // Set after the comparison above, which needs the old text, and before ShowUnheard, which cuts
    // the unheard lines off the new one.
    kept.ProgressMessage = text;
    if (isJoined || !text.starts_with(unheard))
        Clans().Chat().ForgetUnheard(std::ssize(std::exchange(kept.Unheard, {})));
    ShowUnheard();
    auto* panel = OnScreen<PopUpMessagePanel>::CurrentInstance();
    if (panel && static_cast<int>(text::Length(text)) == _writeMessageValue->Limit())
        panel->Show(Locale().chatPanel.messageCharacterLimit);
}

// "hello. who is there" becomes "hello. Who is there".
static std::string WithCapitals(std::string text) {
    // The very first letter isn't touched, as no ". " stands before it.
    for (size_t at = text.find(". "); at != text.npos; at = text.find(". ", at + 1)) {
        // A letter can take several bytes, so its own size is what gets replaced. If the text ends
        // in ". ", the letter is empty and nothing changes.
        const std::string letter(text::Prefix(std::string_view(text).substr(at + 2), 1));
        text.replace(at + 2, letter.size(), text::Upper(letter));
    }
    return text;
}

void ChatTab::OnSendMessageClick() {
    const std::string text = WithCapitals(_writeMessageValue->Text());
    if (text::OfPlayer(text, 1).empty() || !Clans().ChatIsActive()) return;  // others would see nothing
    // The text read above already contains the unheard lines. Once OnTyped gets the empty text,
    // which doesn't begin with them, it has the chat forget them, and they aren't offered a second
    // time.
    _writeMessageValue->SetText("");
    Clans().Chat().SendMessage(text, While(this, [this](bool isSent) {
                                   // The answer may come when the tab is no longer running; then
                                   // there is no button to show a popup at.
                                   if (!IsRunning()) return;
                                   if (!isSent) return PopupAt(*_sendBtn, NoInternet());
                                   Clans().GetPlayerCurrentClan();
                               }));
    ShowNewest();  // at once: who reads older ones when the answer comes isn't disturbed
}

// What didn't arrive can be said once more: it stands in front of what has been typed since, as far as there is room.
// It takes none from what is typed, and waits if that gets too long.
void ChatTab::ShowUnheard() {
    auto& kept = SaveStruct().ChatTabSaveStuct;
    // Cuts the unheard lines off by bytes, not letters. ProgressMessage has to begin with them: if
    // it were shorter than they are, substr would throw.
    std::vector<std::string> all{kept.ProgressMessage.substr(text::Join(kept.Unheard, " ").size())};
    if (!kept.Unheard.empty() && all[0].starts_with(' ')) all[0].erase(0, 1);
    if (all[0].empty()) all.clear();
    kept.Unheard.clear();
    // The lines go in front of the typed text in their order, up to the first one that doesn't
    // fit. With a limit of 8, "you" typed and "hi" and "ok" unheard, "hi you" has 6 letters and
    // fits, but "hi ok you" has 9, so "ok" waits for a later call.
    for (const auto& line : Clans().Chat().Unheard()) {
        all.insert(all.begin() + std::ssize(kept.Unheard), line);
        if (static_cast<int>(text::Length(text::Join(all, " "))) > MostLetters()) {
            all.erase(all.begin() + std::ssize(kept.Unheard));
            break;
        }
        kept.Unheard.push_back(line);
    }
    const size_t lines = text::Length(text::Join(kept.Unheard, " "));
    // The lines in front and the blank behind them don't count against the player: with "hi" and a
    // limit of 8 the field takes 11. The limit is raised before the longer text is set.
    _writeMessageValue->SetLimit(MostLetters() + static_cast<int>(lines == 0 ? 0 : lines + 1));
    _writeMessageValue->SetText(text::Join(all, " "));
}

// ---- Asking for lives

void ChatTab::OnAskLivesBtnClick() {
    const auto kind = game::library::ClanHelpRequestLibrary::Instance()->GetItemByMailType(HelpType::Lives);
    if (!kind) return;
    // Locked at once against a second request; SetButtons decides anew when the clan's data has
    // come.
    _askLivesBtn->Lock();
    Clans().Chat().AskHelp(kind->id, While(this, [this](bool) {
                               if (IsRunning()) Clans().GetPlayerCurrentClan();
                           }));
    ShowNewest();
}

void ChatTab::SetButtons() {
    const auto show = [this](bool isAllowed) {
        _canAskLifeLabel->object.SetActive(isAllowed);
        _cantAskLifeLabel->object.SetActive(!isAllowed);
        isAllowed ? _askLivesBtn->Unlock() : _askLivesBtn->Lock();
    };
    // Until the first answer has come, asking counts as not allowed. Later the last known state
    // stays while a new answer is on its way, so the button doesn't flicker.
    if (_mayAskAt < 0) show(false);
    Clans().Chat().CanAskHelp(HelpType::Lives, While(this, [this, show](int64_t wait, bool isAllowed) {
                                  // The wait is turned into a point in time, so that it runs down
                                  // without asking again: 90 seconds at 1000 give 1090, and at
                                  // 1030 ShowWait finds 60 left.
                                  _mayAskAt = game::player::Player::Instance()->Clock().GetTimeStamp() +
                                              std::max<int64_t>(wait, 0);
                                  if (IsRunning()) show(isAllowed);
                                  ShowWait();
                              }));
}

void ChatTab::ShowWait() {
    const int64_t wait = std::max<int64_t>(_mayAskAt - game::player::Player::Instance()->Clock().GetTimeStamp(), 0);
    // Called with each update, but goes on only when the number of seconds has changed. This also
    // ends the circle with SetButtons, whose answer calls ShowWait again: a 0 that is already
    // shown stops here.
    if (std::exchange(_shownWait, wait) == wait) return;
    std::string text = Locale().chatPanel.cantAskLifeLabel;
    if (wait > 0) text += "\n" + game::library::TimeUtil::SecondsToTimeString(wait, true);
    _cantAskLifeLabel->SetText(std::move(text));
    // When the time is up, the chat is asked again, and its answer unlocks the button without
    // waiting for a chat update.
    if (wait == 0 && _askLivesBtn->object.Active()) SetButtons();
}

void ChatTab::Update() {
    if (_mayAskAt >= 0) ShowWait();
}

}  // namespace ui
