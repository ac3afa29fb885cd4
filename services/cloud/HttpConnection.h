/*
 * Declares the connection that sends requests over HTTP, with the address and the two header
 * values it keeps for all of them.
 */
#pragma once

#include "services/cloud/CloudConnection.h"

namespace Orvanne::Kestrune {

/// The way to a server elsewhere.
class HttpConnection final : public CloudConnection
{
public:
    HttpConnection(std::string address, std::string applicationId, std::string clientKey);

    Task<CloudAnswer> Send(CloudRequest request) override;

private:
    std::string _address;
    std::string _applicationId;
    std::string _clientKey;
};

} // namespace Orvanne::Kestrune
