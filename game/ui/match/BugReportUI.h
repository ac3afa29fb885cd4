#pragma once

#include "engine/runtime/SceneDocument.h"

namespace Orvanne {
class CustomInputField;
}

namespace Orvanne::Kestrune {

/// A developer writes down what is wrong in a match, and files it with the recording. The game waits for him.
class BugReportUI final : public Component
{
public:
    static void Describe(Fields& fields);

    void OpenWindow();

private:
    void CloseWindow();
    void OnSendReportButtonClick();
    void OnGetBallDataButtonClick();

    Ref<CustomInputField> _input;
};

} // namespace Orvanne::Kestrune
