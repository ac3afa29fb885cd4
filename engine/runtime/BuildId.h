#pragma once

#include "engine/data/Bytes.h"

namespace Orvanne {

/// What the linker calls this program: another one as soon as any of its code differs. Empty when it gave no name.
ByteView BuildId();

} // namespace Orvanne
