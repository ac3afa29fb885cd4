#pragma once

#include "server/functions/Call.h"

namespace Orvanne::Kestrune {

/// What stands around a request's arguments: its number, the device's time and a signature that shows damage.
class RequestCheck
{
public:
    RequestCheck(const std::string& function, Call& call);

    int32_t Id() const { return _id; }
    /// The signature fits what has arrived.
    bool IsIntact() const;

    /// When the same request came before and its answer was lost: the first answer again.
    std::optional<std::string> FindAnswer() const;
    void KeepAnswer(const std::string& answer) const;

private:
    std::string MakeSignature(const std::string& playerId) const;
    std::string Text(std::string_view key) const { return _call.Asked<std::string>(key, {}); }

    const std::string& _function;
    Call& _call;
    int32_t _id;
    int64_t _stamp;
    std::string _signature;
};

} // namespace Orvanne::Kestrune
