/*
 * Fits a typed name into a label by the width it may take at full size.
 */
#include "ui/components/people/TypedLabel.h"

#include "core/util/TWExtension.h"

namespace ui {

void ShowName(engine::Label& label, const std::string& name) {
    const engine::TextFormat& format = label.Format();
    // Without a minimum the ratio is 1. Width 100 with sizes 30 and 20 gives 150.
    const float smallest = format.minSize > 0 ? format.minSize : format.size;
    core::TWExtension::SetTextSize(label, name, label.rectangle.Size().x * format.size / smallest);
}

}  // namespace ui
