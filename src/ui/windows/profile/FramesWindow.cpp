/*
 * Lists all pictures and frames in library order, on two pages of which one is seen. Load prepares
 * the sorted lists, BeginShow opens the current page, and the scrolls ask for each row through
 * OnFill, which hands the list and row number to the row's cards.
 */
#include "ui/windows/profile/FramesWindow.h"

#include <algorithm>

#include "engine/scene/Fields.h"
#include "game/library/texts/ProfileTexts.h"
#include "ui/windows/social/SignIn.h"

namespace ui {

using game::library::AvatarsLibrary;
using game::library::FramesLibrary;

COMPONENT(FramesWindow, Window, _titleLabel, _framesBtn, _avatarsBtn, _framesPage, _avatarsPage)

template <class Items>
static Items InOrder(Items items) {
    // Stable, so items with an equal order keep their places from the library.
    std::ranges::stable_sort(items, {}, [](const auto& item) { return item->order; });
    return items;
}

void FramesWindow::Load(const IWindowArgs&) {
    const auto& texts = Texts<game::library::ProfileTexts>().frame;
    _titleLabel->SetText(texts.title);
    _framesBtn->SetText(texts.framesTab);
    _avatarsBtn->SetText(texts.avatarsTab);
    _avatars = InOrder(AvatarsLibrary::Instance()->EnumerateItems());
    _frames = InOrder(FramesLibrary::Instance()->EnumerateItems());
    // The social picture is of use only to a player who is signed in or could be.
    if (!CanSignIn() && !IsSignedIn())
        std::erase_if(_avatars, [](const auto& avatar) { return avatar->fileName == AvatarItem::SOCIAL_PICTURE; });
}

void FramesWindow::AttachListeners() {
    for (const bool ofFrames : {true, false})
        listeners += (ofFrames ? _framesBtn : _avatarsBtn)->OnClick.Add([this, ofFrames](auto&) {
            if (ofFrames != _isOfFrames) ShowPage(ofFrames);
        });
    listeners += _framesPage->OnFill.Add(
        [this](int index, engine::Object& row) { row.Get<FrameWindowItem>()->Load(_frames, index); });
    listeners += _avatarsPage->OnFill.Add(
        [this](int index, engine::Object& row) { row.Get<AvatarWindowItem>()->Load(_avatars, index); });
}

// The click puts the tab button into its pressed state, but its listener ignores the tab that is
// already current, so the page has to be shown by a call of its own.
void FramesWindow::BeginShow() {
    Window::BeginShow();
    (_isOfFrames ? _framesBtn : _avatarsBtn)->Click();
    ShowPage(_isOfFrames);
}

// Only the page that is seen is filled.
void FramesWindow::ShowPage(bool ofFrames) {
    const auto& twins = dynamic_cast<const OrientableWindow&>(Root());
    // Both orientations keep the same tab, so turning the device doesn't switch pages.
    for (const Window* twin : {&twins.VerticalWindow(), &twins.HorizontalWindow()})
        twin->object.Get<FramesWindow>()->_isOfFrames = ofFrames;
    _framesPage->object.SetActive(ofFrames);
    _avatarsPage->object.SetActive(!ofFrames);
    // Rounds up to whole rows of three: 7 items give 9 / 3 = 3 rows, 0 give none.
    auto rows = [](const auto& items) { return static_cast<int>(items.size() + 2) / 3; };
    ofFrames ? _framesPage->InitData(rows(_frames)) : _avatarsPage->InitData(rows(_avatars));
}

FramesWindow& OpenFramesWindow(bool useQueue, engine::Object* opener) {
    return GameWindowManager::OpenWindow<FramesWindow>("FramesWindow", IWindowArgs(), useQueue, opener);
}

}  // namespace ui
