#include "SharedModel/World.h"

#include <filesystem>

#include "Core/Files.h"
#include "SharedModel/Apis/DesignMessages.h"
#include "SharedModel/DesignManagers/DesignInstallation.h"
#include "SharedModel/Models/Designs/RoomDesignAction.h"

namespace SharedModel {

void LoadWorld(const std::string& folder) {
    ListAllDesignsByTypeResponse tables;
    auto roomActions = std::make_shared<OrderedMap<int, std::shared_ptr<RoomDesignAction>>>();
    for (const auto& entry : std::filesystem::directory_iterator(folder)) {
        const std::string file = entry.path().string(), table = entry.path().stem().string();
        if (entry.path().extension() != ".json") continue;
        try {
            const std::string text = Core::ReadFile(file);
            if (table == "RoomDesignActions") Core::ReadJson(text, *roomActions);  // they have a message of their own
            else Core::ReadJson("{\"" + table + "\":" + text + "}", tables);
        } catch (const Core::FormatError& error) {
            throw Core::FormatError(file + ": " + error.what());
        }
    }
    PopulateDesigns(tables);
    RoomDesignAction::PopulateDesigns(roomActions);
}

}  // namespace SharedModel
