/*
 * Opens the lives windows, each after the player's lives are put into the state it is for: none,
 * one, or five with endless minutes on top.
 */
#include "ui/windows/shop/LivesBuyWindow.h"

#include "ui/windows/shop/LivesInfinityEnoughWindow.h"
#include "windows/Sample.h"

namespace {

// The count is a template argument because a sample keeps a plain function pointer.
template <int count>
void Sell() {
    windows::SetLives(count);
    ui::OpenLivesBuyWindow();
}
void TellThatTheyAreEndless() {
    windows::SetLives(5, 30);
    ui::OpenLivesInfinityEnoughWindow();
}

const windows::Sample livesBuyWindow[] = {{"LivesBuyWindow", Sell<0>},
                                          {"LivesBuyWindow with a life", Sell<1>},
                                          {"LivesInfinityEnoughWindow", TellThatTheyAreEndless}};

}  // namespace
