#pragma once

#include "engine/runtime/CurrentService.h"

namespace Orvanne::Kestrune {

/// Asks players about other people's products, and pays them for it. This one has no questions.
class ISurveyService : public CurrentService<ISurveyService>
{
public:
    virtual ~ISurveyService() = default;
    virtual bool IsSurveyAvailable() const { return false; }
    virtual void ShowSurvey() {}
};

} // namespace Orvanne::Kestrune
