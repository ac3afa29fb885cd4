#pragma once

namespace Orvanne::Kestrune {

class RecordBinaryReader;
class RecordBinaryWriter;

/// How both characters go into a serve.
struct ServeCharactersState
{
    float BottomCharacterStamina = 0.0f;
    float TopCharacterStamina = 0.0f;
    bool IsNeverMiss_BottomCharacter = false;
    bool IsNeverMiss_TopCharacter = false;

    void Serialize(RecordBinaryWriter& writer) const;
    void Deserialize(RecordBinaryReader& reader);
};

} // namespace Orvanne::Kestrune
