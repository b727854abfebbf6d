#include "ui/windows/LivesBuyWindow.h"

#include "ui/windows/LivesInfinityEnoughWindow.h"
#include "windows/Sample.h"

namespace {

template <int count>
void Sell() {
    windows::SetLives(count);
    ui::OpenLivesBuyWindow();
}
void TellThatTheyAreEndless() {
    windows::SetLives(5, 30);
    ui::OpenLivesInfinityEnoughWindow();
}

const windows::Sample samples[] = {{"LivesBuyWindow", Sell<0>},
                                   {"LivesBuyWindow with a life", Sell<1>},
                                   {"LivesInfinityEnoughWindow", TellThatTheyAreEndless}};

}  // namespace
