/*
 * Topics of log lines; renaming one changes its prefix and telemetry code.
 */
#pragma once

namespace Orvanne::Kestrune {

enum class LogCategory
{
    General,
    Tutorial,
    UI,
    ACManager,
    ACLSManager,
    RefManager,
    Recordings,
    Match,
    AdsManager,
    Facebook,
    Shop,
    Session,
};

} // namespace Orvanne::Kestrune
