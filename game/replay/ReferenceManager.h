#pragma once

#include <map>
#include <memory>
#include <string>

namespace Orvanne::Kestrune {

/// For developers: knows things by name as long as somebody else keeps them.
class ReferenceManager
{
public:
    void Set(const std::string& key, std::weak_ptr<const void> thing);
    /// A line for each that is still there.
    std::string ToString() const;

private:
    std::multimap<std::string, std::weak_ptr<const void>> _things;
};

} // namespace Orvanne::Kestrune
