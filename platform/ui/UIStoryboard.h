#pragma once

#include "platform/ui/UIViewController.h"

// The scenes of one folder of resources/layouts: new controllers by their identifiers.
class UIStoryboard {
public:
    explicit UIStoryboard(const QString& name) : name(name) {}

    bool exists() const;
    // Null, and logged, when there is no such scene.
    Ref<UIViewController> instantiateViewController(const QString& identifier) const;
    // The scene that says initial="yes"; null when none does.
    Ref<UIViewController> instantiateInitialViewController() const;

private:
    QString name;
};
