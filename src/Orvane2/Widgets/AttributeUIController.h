#pragma once
#include "Engine/Template.h"
#include "SharedModel/Models/AttributeModel.h"
#include "TenvoEngine/Widgets/AttributeMenuItem.h"

namespace Orvane2 {

// A list of stats. A row shows a value by itself, or beside what another design has of it.
class AttributeUIController : public Engine::Component {
public:
    Engine::TemplateLink roomAttributePref;  // of a row

    // Rows without a value are left out.
    void AddAttributeG0(const SharedModel::AttributeModel& row);
    void AddComparisonAttributeG0(const SharedModel::AttributeModel& row, const SharedModel::AttributeModel& other);
    void AddOnlyDifferentG0(const SharedModel::AttributeModel& row, const SharedModel::AttributeModel& other);
    void Clean() { Object().DestroyChildren(); }
    COMPONENT

private:
    TenvoEngine::AttributeMenuItem& CreateNewAttributeMenuItem(const SharedModel::AttributeModel& row,
                                                               const std::string& text);
};

}  // namespace Orvane2
