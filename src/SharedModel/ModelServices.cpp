#include "SharedModel/ModelServices.h"

namespace SharedModel {

ModelServices& Services() {
    static ModelServices services;
    return services;
}

}  // namespace SharedModel
