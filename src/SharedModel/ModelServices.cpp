#include "SharedModel/ModelServices.h"

#include "Core/Log.h"

namespace SharedModel {

static void LogServerOnly() { Core::LogError("This is a fake method to align with server."); }

void Treasury::Consume(SharedModel::Ship&, const ParseObject&) { LogServerOnly(); }
void Treasury::AddReward(SharedModel::Ship&, const ParseObject&) { LogServerOnly(); }

ModelServices& Services() {
    static ModelServices services;
    return services;
}

}  // namespace SharedModel
