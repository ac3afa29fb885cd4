#pragma once

#include "engine/runtime/CurrentService.h"

#include <stdexcept>

namespace Orvanne::Kestrune {

/// Asks players about other people's products, and pays them for it. This one has no questions.
class ISurveyService : public CurrentService<ISurveyService>
{
public:
    virtual ~ISurveyService() = default;
    virtual bool IsSurveySupported() const { return false; }
    /// There are questions for this player now.
    virtual bool IsSurveyAvailable() const { return false; }
    virtual void ShowSurvey() { throw std::logic_error("Surveys are not supported"); }
};

} // namespace Orvanne::Kestrune
