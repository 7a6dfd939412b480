#include "LocalServer/Routes.h"

namespace LocalServer {

Router AllRoutes(const std::string& assets) {
    Router router;
    ServeDesigns(router, assets + "/designs");
    ServeLogin(router, assets + "/accounts/newcomer.json");
    return router;
}

}  // namespace LocalServer
