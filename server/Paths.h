#pragma once

#include "server/functions/Functions.h"
#include "services/cloud/CloudConnection.h"

namespace Orvanne::Kestrune {

/// What the server answers under the request's path: Paths.cpp has the table of all, which also says who may ask.
/// Throws `CloudError` when it refuses.
Bytes AnswerPath(const ServerParts& server, Functions& functions, const CloudRequest& request);

/// What games are told before they log in.
Bytes ReadConfiguration(const ServerSettings& settings, const std::string& name);

} // namespace Orvanne::Kestrune
