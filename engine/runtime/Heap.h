#pragma once

namespace Orvanne {

class Heap
{
public:
    /// First thing in a program that draws: what is loaded then gets its memory in few large pieces, and what is freed
    /// is used again instead of going back to the system. Saves a third of the way to the first picture.
    static void Prepare();
};

} // namespace Orvanne
