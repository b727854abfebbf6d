#include "ui/windows/shop/BankPanels.h"

#include "engine/scene/Fields.h"

namespace ui {

COMPONENT(MoreOffersBankItem, Component, _titleLabel, _expandButton)
COMPONENT(BankWindowActionPanel, Component, _title, _price, _preview, _dropPlace, _dropItem, _buyButton)

void MoreOffersBankItem::Created() {
    _click = _expandButton->OnClick.Add([this](auto&) { OnExpandClick(); });
}

void BankWindowActionPanel::Created() {
    _click = _buyButton->OnClick.Add([this](auto&) { OnBuyClick(); });
}

// Of the languages that the game speaks: in UTF-8 their small letters stand in these few rows.
static std::string InCapitals(std::string text) {
    struct Row {
        unsigned char lead, first, last, newLead;
        int shift;
    };
    static constexpr Row Rows[] = {{0xC3, 0xA0, 0xBE, 0xC3, -0x20},   // accented
                                   {0xD0, 0xB0, 0xBF, 0xD0, -0x20},   // а to п
                                   {0xD1, 0x80, 0x8F, 0xD0, +0x20},   // р to я
                                   {0xD1, 0x91, 0x91, 0xD0, -0x10}};  // ё
    for (size_t i = 0; i < text.size(); ++i) {
        if (text[i] >= 'a' && text[i] <= 'z') text[i] = static_cast<char>(text[i] - 'a' + 'A');
        if (i + 1 == text.size()) break;
        const auto lead = static_cast<unsigned char>(text[i]), letter = static_cast<unsigned char>(text[i + 1]);
        for (const Row& row : Rows) {
            if (lead != row.lead || letter < row.first || letter > row.last) continue;
            text[i] = static_cast<char>(row.newLead);
            text[i + 1] = static_cast<char>(letter + row.shift);
            ++i;
            break;
        }
    }
    return text;
}

void BankWindowActionPanel::SetTitle(const std::string& title) { _title->SetText(InCapitals(title)); }

}  // namespace ui
