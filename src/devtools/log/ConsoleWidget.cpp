/*
 * Stores log entries as they come and shows them at most once a frame. HandleLog only counts,
 * stores and sets _hasNew; LateUpdate takes that mark and brings the counters and, unless the
 * console is minimized, the list up to date. Clearing, filtering and changing the view set the
 * same mark instead of drawing the list themselves. The list's rows lead through _shown to
 * positions in _items, and _isRearranged tells that rows may now stand for other entries.
 */
#include "devtools/log/ConsoleWidget.h"

#include <fmt/chrono.h>

#include "core/storage/UniversalFile.h"
#include "devtools/hud/ColorTW.h"
#include "devtools/hud/HUDNode.h"
#include "engine/Clock.h"
#include "engine/device/Outside.h"
#include "engine/scene/Fields.h"
#include "game/library/GameLibraryController.h"
#include "game/player/Player.h"

namespace devtools {

COMPONENT(ConsoleWidget, HUDWidget, minErrorCountLabel, minLibraryLabel, minLibraryInfo, previewBtn, frame, minimizeBtn,
          sizeBtn, clearBtn, saveBtn, closeBtn, filters, stackTraceField, itemLayout, onlyFull, outputColor,
          _errorLimit)

namespace {
const NewTool console{{.name = "Console", .title = "Console", .group = Group::Log, .panel = "ConsolePanel"}};
}

void ConsoleWidget::Initialize() {
    listening += previewBtn->OnClick.Add([this] { ShowView(EView::Fullview); });
    listening += sizeBtn->OnClick.Add([this] { ShowView(_view == EView::Preview ? EView::Fullview : EView::Preview); });
    listening += minimizeBtn->OnClick.Add([this] { Minimize(); });
    listening += clearBtn->OnClick.Add([this] { Clear(); });
    listening += saveBtn->OnClick.Add([this] { Save(); });
    listening += closeBtn->OnClick.Add([this] { ParentNode->DismissWidget(); });
    // The position of a filter button is also its type, so the buttons must stand in the order of
    // EConsoleType.
    for (size_t i = 0; i < filters.size(); ++i)
        listening += filters[i]->OnClick.Add([this, i] { Filter(static_cast<EConsoleType>(i)); });
    // A row is a position in _shown, which gives the one in _items: if _shown is {0, 3, 4}, row 1
    // shows entry 3.
    listening += itemLayout->OnFill.Add([this](int row, engine::Object& view) {
        const int index = _shown[static_cast<size_t>(row)];
        if (!Has(index)) return;  // what has gone since is about to be rearranged
        const ConsoleItem& item = _items[static_cast<size_t>(index)];
        view.Get<ConsoleItemView>()->Load(*this, index, item, outputColor[static_cast<size_t>(item.Type)],
                                          index == _current);
    });
    listening += game::library::GameLibraryController::StatusChangedEvent.Add([this] { ShowLibrary(); });
    listening += game::player::Player::LibraryModeChangedEvent.Add([this] { ShowLibrary(); });
    listening += logs::OnEntry().Add([this](const logs::Entry& entry) { HandleLog(entry); });
    listening +=
        itemLayout->rectangle.WatchSize([this] { itemLayout->ShowEnd(); });  // where a list of another size isn't
    // Sets the marks too, so the next LateUpdate fills the counters and the list for the first
    // time.
    ShowView(EView::Preview);
}

// ---- What comes in

// Inside the call that logs, thousands of times a frame if need be: nothing that is seen is touched here.
void ConsoleWidget::HandleLog(const logs::Entry& entry) {
    constexpr int Kept = 100;
    ConsoleItem item(entry);
    // Comes before the check of the limit, so entries that aren't kept are counted as well.
    ++_counts[static_cast<size_t>(item.Type)];
    _hasNew = true;
    // With a limit of 50 the 51st error is no longer kept, nor is any later entry of whatever
    // type, until Clear or Minimize sets the counts back to 0. The errors that came first thus
    // aren't pushed out by a flood.
    if (_errorLimit < static_cast<int64_t>(_counts[static_cast<size_t>(EConsoleType::Error)])) return;
    if (_items.size() > AUTO_CLEAR_LIMIT) {
        // If 1001 entries are there, 901 go: the chosen entry 950 becomes 49, while 300, which is
        // gone, becomes -1 for none. The new entry is added afterwards, as the 101st.
        const int gone = static_cast<int>(_items.size()) - Kept;
        _items.erase(_items.begin(), _items.end() - Kept);
        _current = std::max(_current - gone, -1);
        _isRearranged = true;
    }
    _items.push_back(std::move(item));
}

void ConsoleWidget::LateUpdate() {
    // The mark is taken back before anything is drawn, so what is logged during the drawing sets
    // it again and is shown in the next frame.
    if (!std::exchange(_hasNew, false)) return;
    ShowCounters();
    if (_view != EView::Minimized) ShowList();
}

void ConsoleWidget::Clear() {
    _items.clear();
    // This also lets HandleLog keep entries again after too many errors.
    _counts = {};
    _current = -1;
    stackTraceField->SetText("");
    _hasNew = _isRearranged = true;
}

// ---- What is seen

void ConsoleWidget::ShowView(EView view) {
    _view = view;
    previewBtn->object.SetActive(view == EView::Minimized);
    frame->object.SetActive(view != EView::Minimized);
    // The preview takes the upper half of the parent, the full view all of it.
    frame->SetAnchors({0, view == EView::Preview ? 0.5f : 0}, {1, 1});
    frame->SetOffsets({}, {});
    for (const auto& part : onlyFull) part->SetActive(view == EView::Fullview);
    sizeBtn->object.GetInChildren<engine::Label>()->SetText(view == EView::Preview ? "All" : "Half");
    auto& list = itemLayout->rectangle;
    const float above = view == EView::Fullview ? 184 : 96, below = view == EView::Fullview ? 276 : 12;
    // Only the upper and lower edges move, to leave room for the other controls; the sides stay.
    // The upper offset is negative because it leads down from the parent's upper edge.
    list.SetOffsets({list.OffsetMin().x, below}, {list.OffsetMax().x, -above});
    // While minimized the list isn't kept up to date, so it has to be built again when the console
    // opens.
    _hasNew = _isRearranged = true;
}

// What has come up to here has been seen.
void ConsoleWidget::Minimize() {
    // Only the full view counts as having seen everything; after a preview the counters go on from
    // where they were.
    if (_view == EView::Fullview) _counts = {};
    ShowView(EView::Minimized);
}

void ConsoleWidget::ShowCounters() {
    std::string counters;
    for (size_t i = 0; i < _counts.size(); ++i) {
        const std::string count = std::to_string(_counts[i]);
        // Gives a line such as 12/3/1, each number in the colour of its type.
        counters += fmt::format("{}<color={}>{}</color>", i ? "/" : "", ColorTW::ToHex(outputColor[i]), count);
        constexpr const char* Titles[] = {"Log", "Warnings", "Errors"};
        filters[i]->object.GetInChildren<engine::Label>()->SetText(Titles[i] + (" " + count));
        // The mode for a single type is the type's value plus one: Warning is 1, its mode 2.
        // ShowList and Filter reckon in the same way.
        const bool isOn = _displayMode == static_cast<EDisplayMode>(i + 1);
        filters[i]->object.Get<engine::Graphic>()->SetColor(isOn ? engine::Color{0.2f, 0.65f, 0.3f, 1}
                                                                 : engine::Color{0.23f, 0.36f, 0.59f, 1});
    }
    minErrorCountLabel->SetText(counters);
}

// Who reads what is older isn't disturbed by what comes.
void ConsoleWidget::ShowList() {
    const int before = itemLayout->Count();
    // Has to be found out before the list changes, as it asks about the old last row. The list
    // goes to its end if it was empty, if that row was in view, or if it is built anew.
    const bool follows = before == 0 || itemLayout->IsVisible(before - 1) || _isRearranged;
    _shown.clear();
    for (size_t i = 0; i < _items.size(); ++i)
        if (_displayMode == EDisplayMode::All || static_cast<int>(_items[i].Type) + 1 == static_cast<int>(_displayMode))
            _shown.push_back(static_cast<int>(i));
    const int count = static_cast<int>(_shown.size());
    // Without a rearrangement entries were only added at the end, so the rows that exist still
    // stand for the same ones and a new count is enough. Otherwise all rows have to be set up
    // again.
    std::exchange(_isRearranged, false) ? itemLayout->InitData(count) : itemLayout->SetCount(count);
    if (follows) itemLayout->ShowEnd();
}

void ConsoleWidget::Filter(EConsoleType type) {
    const auto mode = static_cast<EDisplayMode>(static_cast<int>(type) + 1);
    // A second tap on the same filter brings all types back.
    _displayMode = _displayMode == mode ? EDisplayMode::All : mode;
    _hasNew = _isRearranged = true;
}

void ConsoleWidget::Choose(int index) {
    // A row may still hold the index of an entry that has been erased since it was filled.
    if (!Has(index)) return;
    _current = index;
    stackTraceField->SetText(_items[static_cast<size_t>(index)].Whole());
    // A row gets its background when it is filled, so the rows in view are filled again to move
    // the highlight.
    itemLayout->Refresh();
}

void ConsoleWidget::Copy(int index) const {
    if (!Has(index)) return;
    const ConsoleItem& item = _items[static_cast<size_t>(index)];
    // The same text as Whole(), but without the line break at its end.
    engine::Outside::Instance()->clipboard->Copy(item.Message + "\n" + item.StackTrace);
}

void ConsoleWidget::Save() {
    const engine::Clock& clock = engine::Clock::Instance();
    const int64_t now = clock.UtcMilliseconds(), seconds = now / 1000;
    // gmtime knows no time zone, so the offset is added first and the name tells local time. The
    // milliseconds have three digits: 7 becomes 007.
    const std::string name = fmt::format("log_{:%Y-%m-%d_%H-%M-%S}-{:03}.txt",
                                         fmt::gmtime(seconds + clock.LocalOffset(seconds)), now % 1000);
    std::string text;
    // Writes every entry that is kept, whatever the filter hides.
    for (const ConsoleItem& item : _items) text += item.Whole();
    // The name appears in the text field only if the file was saved; otherwise the field keeps its
    // text.
    if (core::UniversalFile::Save(name, text)) stackTraceField->SetText(name);
}

// ---- The library that the game runs with

static std::string LibraryState() {
    using game::library::GameLibraryController, game::player::Player;
    // The enums' values are the indices, so both lists must keep the order of their enum.
    constexpr const char *Modes[] = {"undef", "main", "ab", "hack"}, *Sources[] = {"undef", "server", "cache", "embed"};
    const GameLibraryController* library = GameLibraryController::Instance();
    const Player* player = Player::Instance();
    // Without a library, its data or a player there is nothing to tell, and the line stays empty.
    if (!library || !library->CurrentData() || !player) return "";
    return fmt::format("{} | {} {}", Modes[static_cast<size_t>(player->GetCurrentLibraryMode())],
                       Sources[static_cast<size_t>(library->CurrentSource())], library->CurrentIsActual() ? "✓" : "?");
}

void ConsoleWidget::ShowLibrary() {
    minLibraryInfo->SetText(LibraryState());
    minLibraryLabel->SetText(game::library::GameLibraryController::GetCurrentVersionForShow());
}

}  // namespace devtools
