#include "SharedModel/World.h"

#include <filesystem>

#include "Core/Files.h"
#include "SharedModel/Apis/DesignMessages.h"
#include "SharedModel/DesignManagers/DesignInstallation.h"
#include "SharedModel/Models/Designs/RoomDesignAction.h"

namespace SharedModel {

std::shared_ptr<ListAllDesignsByTypeResponse> LoadWorld(const std::string& folder) {
    auto tables = std::make_shared<ListAllDesignsByTypeResponse>();
    DesignMap<RoomDesignAction> roomActions = MakeDesigns<RoomDesignAction>();  // they have a message of their own
    for (const auto& entry : std::filesystem::directory_iterator(folder)) {
        if (entry.path().extension() != ".json") continue;
        const std::string file = entry.path().filename().string(), table = entry.path().stem().string();
        const std::string text = Core::ReadFile(entry.path().string());
        try {
            Core::JsonReader reader(text);
            reader.IsStrict = true;
            if (table == "RoomDesignActions") Core::ValueOps<DesignMap<RoomDesignAction>>::Read(roomActions, reader);
            else if (const Core::Member* member = tables->Type().FindName(table))
                member->Type->Read(member->In(tables.get()), reader);
            else reader.Fail("there is no such table");
            reader.End();
        } catch (const Core::JsonError& error) {
            throw error.Within(file);
        }
    }
    PopulateDesigns(*tables);
    RoomDesignAction::PopulateDesigns(roomActions);
    return tables;
}

}  // namespace SharedModel
