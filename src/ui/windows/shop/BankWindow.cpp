#include "ui/windows/shop/BankWindow.h"

#include "game/library/LocaleLibrary.h"
#include "ui/windows/alerts/AlertWindow.h"

namespace ui {

void OpenBankWindow(const std::string&, const std::string&, bool useQueue, engine::Object* opener, core::Action,
                    core::Action closeCallback) {
    const auto& texts = game::library::LocaleLibrary::Instance()->Locale()->windows;
    OpenAlertWindow(texts.bank.notEnough, texts.bank.notEnoughDescription, texts.alert.btn, std::move(closeCallback),
                    true, useQueue, opener);
}

}  // namespace ui
