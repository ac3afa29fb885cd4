/*
 * Binds the agent's file addresses, checksums and flags to their profile keys. Downloaded
 * knowledge isn't bound, so it stays out of documents. Answers to league matches name two of the
 * addresses differently, which ReadMember handles.
 */
#include "game/data/profile/PlayerAgent.h"

#include "engine/data/Fields.h"

namespace Orvanne::Kestrune {

void PlayerAgent::Describe(Fields& fields)
{
    using Agent = PlayerAgent;
    fields("ACData", &Agent::PrimaryAcDataUrl);
    fields("ACDataCRC", &Agent::PrimaryAcDataCrc);
    fields("ACDataSec", &Agent::SecondaryAcDataUrl);
    fields("ACDataSecCRC", &Agent::SecondaryAcDataCrc);
    fields("ACLSData", &Agent::PrimaryAclsUrl);
    fields("ACLSDataSec", &Agent::SecondaryAclsUrl);
    fields("RefData", &Agent::PrimaryRefUrl);
    fields("RefDataSec", &Agent::SecondaryRefUrl);
    fields("ACFlags", &Agent::AcFlags);
    fields("ACVersion", &Agent::AcVersion);
    fields("ACStyle", &Agent::Style);
}

} // namespace Orvanne::Kestrune
