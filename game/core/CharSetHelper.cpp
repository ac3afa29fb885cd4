#include "game/core/CharSetHelper.h"

namespace Orvanne::Kestrune {

CharSet CharSetHelper::CreatWhiteList()
{
    CharSet set;
    set.AddRange(U'@', U'z');
    set.AddRange(0x00C0, 0x00FF); // Latin-1 letters
    set.AddSymbol(U' ');
    set.AddSymbol(U'.');
    set.AddRange(U'0', U'9');
    set.AddRange(0x0400, 0x052F); // Cyrillic
    set.AddRange(0x30A0, 0x30FF); // Katakana
    set.AddRange(0x3040, 0x309F); // Hiragana
    set.AddRange(0xFF01, 0xFF5E); // full-width forms
    set.AddRange(0x0600, 0x06FF); // Arabic
    set.AddRange(0xFE70, 0xFEFF); // Arabic presentation forms
    set.AddRange(0x0900, 0x097F); // Devanagari
    set.AddRange(0x0E00, 0x0E7F); // Thai
    set.AddRange(0x3400, 0x9FFF); // Chinese characters
    set.AddRange(0x20000, 0x3134F);
    set.AddRange(0xAC00, 0xD7A3); // Hangul
    return set;
}

} // namespace Orvanne::Kestrune
