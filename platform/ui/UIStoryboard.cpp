#include "platform/ui/UIStoryboard.h"

#include "platform/ui/layoutfiles/LayoutFile.h"

bool UIStoryboard::exists() const { return !LayoutFile::scenesOf(name).isEmpty(); }

Ref<UIViewController> UIStoryboard::instantiateViewController(const QString& identifier) const {
    const auto scene = LayoutFile::named(name + '/' + identifier);
    return scene ? scene->makeController() : nullptr;
}

Ref<UIViewController> UIStoryboard::instantiateInitialViewController() const {
    for (const QString& scene : LayoutFile::scenesOf(name)) {
        if (LayoutFile::isInitial(scene)) return LayoutFile::named(scene)->makeController();
    }
    return nullptr;
}
