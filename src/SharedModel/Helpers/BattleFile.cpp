#include "SharedModel/Helpers/BattleFile.h"

#include "Core/Json.h"
#include "SharedModel/GameLogic/GamePlayer.h"
#include "SharedModel/Helpers/BrotliHelper.h"

namespace SharedModel {

std::string BattleFile::Write(const Details& details) {
    return BrotliHelper::CompressToBase64String(Core::ToJson(details));
}

// What has no date of its own gets that of the battle, so that the hour of reading plays no part.
BattleFile::Details BattleFile::Read(std::string_view file, Core::DateTime battleDate) {
    bool wasCompressed;
    const std::string json = BrotliHelper::DecompressToStringFromBase64String(file, wasCompressed);
    if (!wasCompressed) throw Core::FormatError("Data Decompress by Brotli is FAILED");
    const Core::RecordTimeScope time(battleDate);
    Details details;
    Core::ReadJson(json, details);
    return details;
}

}  // namespace SharedModel
