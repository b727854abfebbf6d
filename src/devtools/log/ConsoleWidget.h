#pragma once
#include <array>

#include "devtools/log/ConsoleItem.h"
#include "ui/framework/InfiniteScroll.h"

namespace devtools {

// All that is logged while it is open: as a bar with three counters, over half of the screen, or over all of it.
class ConsoleWidget final : public HUDWidget {
public:
    void Initialize() override;
    void Fields(engine::FieldList& list) override;

    void Choose(int index);  // shows an entry of the list with all that is known of it
    void Copy(int index) const;

private:
    static constexpr size_t AUTO_CLEAR_LIMIT = 1000;
    enum class EView : uint8_t { Minimized, Preview, Fullview };
    enum class EDisplayMode : uint8_t { All, Logs, Warnings, Errors };

    void HandleLog(const logs::Entry& entry);
    void LateUpdate() override;
    void ShowView(EView view);
    void ShowCounters();
    void ShowList();
    bool Has(int index) const { return index < static_cast<int>(_items.size()); }
    void ShowLibrary();
    void Filter(EConsoleType type);
    void Minimize();
    void Clear();
    void Save();

    // Parts of the small bar.
    engine::Ref<engine::Label> minErrorCountLabel, minLibraryLabel, minLibraryInfo;
    engine::Ref<engine::Button> previewBtn;
    // Parts of the two larger views.
    engine::Ref<engine::Rectangle> frame;
    engine::Ref<engine::Button> minimizeBtn, sizeBtn, clearBtn, saveBtn, closeBtn;
    std::vector<engine::Ref<engine::Button>> filters;
    engine::Ref<engine::Label> stackTraceField;
    engine::Ref<ui::InfiniteScroll> itemLayout;
    std::vector<engine::Ref<engine::Object>> onlyFull;
    std::vector<engine::Color> outputColor;  // the colours of entries, by their types
    int _errorLimit = 1000;                  // after so many errors entries are only counted, of all kinds

    std::vector<ConsoleItem> _items;  // all entries, the oldest first
    std::vector<int> _shown;          // positions of the entries that the filter lets through
    std::array<uint32_t, 3> _counts{};
    int _current = -1;  // the position of the chosen entry; -1: none
    EView _view = EView::Minimized;
    EDisplayMode _displayMode = EDisplayMode::All;
    bool _hasNew = false, _isRearranged = false;
};

}  // namespace devtools
