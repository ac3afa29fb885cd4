#pragma once

#include <exception>
#include <string>

namespace Orvanne {

/// The calls that led to the `throw`, one a line; empty when too many errors have come since.
std::string StackOf(const std::exception_ptr& error);
/// A compiled name as the code writes it.
std::string Demangled(const char* name);

} // namespace Orvanne
