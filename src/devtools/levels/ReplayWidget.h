#pragma once
#include "devtools/hud/FormWidget.h"

namespace match3 {
class Replay;
}

namespace devtools {

// Rounds as codes: that of the one that is played, to be copied, or a pasted one, to be looked at and played.
class ReplayWidget final : public FormWidget {
public:
    void Initialize() override;
    void Draw() override;
    void Fields(engine::FieldList& list) override;

    Refusal GetReplay();
    Refusal ExecuteReplay();
    void CopyCode();
    Refusal PasteCode();
    Refusal CheckCode();

private:
    // The round in the pasted code; throws what is wrong with the code.
    std::shared_ptr<const match3::Replay> ReadCode() const;
    void DetectLevel(const match3::Replay& replay);

    std::string _detectedLevel;
};

}  // namespace devtools
