#pragma once

namespace SharedModel {

struct ListAllDesignsByTypeResponse;

// Replaces the tables that the response fills, in their fixed order.
void PopulateDesigns(const ListAllDesignsByTypeResponse& response);
// Fills the tables that the response left empty with the installed ones, so that it holds everything.
void MergeWithCurrentDesigns(ListAllDesignsByTypeResponse& response);

}  // namespace SharedModel
