#include "Orvane2/Assets/ConfigAsset.h"

#include "Core/Files.h"
#include "Engine/World.h"

namespace Orvane2 {

void ReadConfigAsset(const Core::RecordType& type, void* config) {
    const std::string path = "content/configs/" + std::string(type.Name()) + ".json";
    Engine::World::Guard(path, [&] {
        const std::string json = Core::ReadFile(path);
        Core::JsonReader reader(json);
        reader.IsStrict = true;
        reader.ReadRecord(type, config);
        reader.End();
    });
}

}  // namespace Orvane2
