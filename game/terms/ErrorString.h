#pragma once

namespace Orvanne::Kestrune {

/// What failed operations say, in the same words wherever it happens: reports are counted by them.
struct ErrorString
{
    static constexpr const char* LoadKnowledgeFailed = "Agent plugin cannot load knowledge";
    static constexpr const char* ResponseIsNull = "Response is null";
    static constexpr const char* ResponseDataIsNull = "Response data is null";
};

} // namespace Orvanne::Kestrune
