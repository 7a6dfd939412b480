#include "TenvoEngine/Controller/NotificationController.h"

#include <algorithm>

namespace TenvoEngine {

DESCRIBE(SingletonBase, Engine::Component)
    MEMBERS(doNotDestroyOnLoad)
END

DESCRIBE_COMPONENT(NotificationController, SingletonBase)
END

DESCRIBE(TenvoBehaviour, Engine::Component)
END

void NotificationController::RegisterNotification(INotification& listener) {
    for (const NotificationType type : listener.ListenNotificationTypes()) {
        std::vector<Engine::Handle<INotification>>& listeners = _listeners[type];
        if (std::ranges::find(listeners, &listener) == listeners.end()) listeners.emplace_back(&listener);
    }
}

void NotificationController::UnregisterNotification(INotification& listener) {
    for (const NotificationType type : listener.ListenNotificationTypes())
        if (auto* listeners = _listeners.Find(type))
            std::erase_if(*listeners, [&](const auto& known) { return !known || known == &listener; });
}

void NotificationController::SendNotification(NotificationType type, const std::any& payload) {
    // Listeners come and go while it runs; who has left or died meanwhile is not told.
    for (const Engine::Handle<INotification>& listener : _listeners.Get(type)) {
        const auto* present = _listeners.Find(type);
        if (listener && present && std::ranges::find(*present, listener) != present->end())
            listener->OnNotificationReceived(type, payload);
    }
}

void TenvoBehaviour::OnEnable() {
    if (auto* bus = NotificationController::Instance()) bus->RegisterNotification(*this);
}

void TenvoBehaviour::OnDisable() {
    if (auto* bus = NotificationController::Instance()) bus->UnregisterNotification(*this);
}

}  // namespace TenvoEngine
