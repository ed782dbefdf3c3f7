/*
 * Turns a textual link into a page, either from a storyboard or from a class name, and lets
 * objects carry such a link as an attachment. Links that can't be resolved are logged and give
 * null, so callers have to check.
 */
#include "app/ZQFramework/Route/UILink.h"

#include "platform/core/Classes.h"
#include "platform/core/Log.h"
#include "platform/ui/UIStoryboard.h"
#include "platform/ui/layoutfiles/LayoutFile.h"

namespace {
// The variable exists for its initialiser, which registers the attribute during static
// initialisation.
[[maybe_unused]] const bool layoutFilesMayLink = [] {
    LayoutFile::addAttribute("UILink", setUILink);
    return true;
}();

Ref<UIViewController> sceneFor(const QString& path) {
    const QStringList pieces = path.split('/');
    const UIStoryboard storyboard(pieces.first());
    if (!storyboard.exists()) {
        LogError("there is no storyboard %1", pieces.first());
        return nullptr;
    }
    // Exactly two pieces name a scene; otherwise the storyboard's initial page is taken.
    if (pieces.size() == 2) return storyboard.instantiateViewController(pieces.last());
    const auto controller = storyboard.instantiateInitialViewController();
    if (!controller)
        LogError("may be you forgot to set initial view controller in %1.storyboard", pieces.first());
    return controller;
}

Ref<UIViewController> controllerOfClass(const QString& name) {
    if (Classes::named(name)) return Classes::make<UIViewController>(name);
    LogError("%1 not exist", name);
    return nullptr;
}
}

Ref<UIViewController> instantiateController(const QString& link) {
    const auto isOf = [&](const char* scheme) { return link.startsWith(QLatin1String(scheme)); };
    if (isOf("sb://")) return sceneFor(link.mid(5));
    if (isOf("xib://")) return controllerOfClass(link.mid(6));
    if (isOf("code://")) return controllerOfClass(link.mid(7));
    LogError("not support scheme %1", link);
    return nullptr;
}

QString UILink(const Object& object) { return object.attached("UILink").toString(); }

void setUILink(Object& object, const QString& link) {
    const QString trimmed = link.trimmed();
    // A blank link is stored as an invalid value, so UILink() then returns a null text.
    object.attach("UILink", trimmed.isEmpty() ? QVariant() : trimmed);
}
