/*
 * Lets a tester choose which server methods fail and switch such failures on or off. The switch
 * and the set of methods are static members of RequestController, and the panel only mirrors the
 * set. Initialize makes a row for each method in it, Add puts in a method and its row together,
 * and a row's button takes both away. Closing the panel therefore loses nothing.
 */
#include "devtools/requests/Failures.h"

#include "base/Text.h"
#include "engine/scene/Fields.h"
#include "game/server/RequestController.h"

namespace devtools {

using game::server::RequestController;

COMPONENT(FilterWidgetItem, Component, _text, _removeButton)
COMPONENT(FilterWidget, FormWidget, _filterItem, _content)

namespace {

const NewTool failToggle{{.name = "FailToggle",
                          .title = "Failures",
                          .group = Group::Requests,
                          .text = [] { return RequestController::UseDebugFail ? "Enabled" : "Disabled"; },
                          .buttons = {Press("Switch", Then::Stay, [] {
                                          // Turns only the switch; the chosen methods remain for
                                          // the next time it is on.
                                          RequestController::UseDebugFail = !RequestController::UseDebugFail;
                                      }).ChosenIf([] { return RequestController::UseDebugFail; })}}};

const NewTool filter{
    {.name = "Filter",
     .title = "What fails",
     .group = Group::Requests,
     .panel = "FilterPanel",
     .fields = {{"Method"}},
     .buttons = {{"Add", Then::Stay, [](FormWidget& panel) { return dynamic_cast<FilterWidget&>(panel).Add(); }}}}};

}  // namespace

void FilterWidgetItem::Load(const std::string& text, std::function<void()> onRemoveClick) {
    object.name = text;
    _text->SetText(text);
    listening += _removeButton->OnClick.Add(std::move(onRemoveClick));
}

void FilterWidget::Initialize() {
    FormWidget::Initialize();
    for (const std::string& method : RequestController::RequestsToFail) AddRow(method);
}

void FilterWidget::AddRow(const std::string& method) {
    auto& row = *_filterItem->Instantiate(*_content).Get<FilterWidgetItem>();
    // The method is captured by value, because the callback outlives this call and the caller's
    // string. The row is captured by reference and is the very object that gets destroyed.
    row.Load(method, [&row, method] {
        RequestController::RequestsToFail.erase(method);
        engine::Destroy(&row.object);
    });
}

Refusal FilterWidget::Add() {
    const std::string method(text::Trim(Typed("Method")));
    if (method.empty()) return "such as sync.setData";
    // The set decides about duplicates: a second "sync.setData" is refused before a row is made,
    // so no method gets two.
    if (!RequestController::RequestsToFail.insert(method).second) return method + " fails already";
    AddRow(method);
    // Emptied only after success; what was refused stays in the field to be corrected.
    SetField("Method", "");
    return {};
}

}  // namespace devtools
