#pragma once

#include "platform/core/NotificationCenter.h"

// What the home tab does whether it is in sight or not: it greets whoever signs in, makes message rows of
// what the user did in bars and channels, and sets the dot on its tab.
class HomeTasks : public Object {
    Q_OBJECT
public:
    HomeTasks();

private:
    void on(const QString& name, const std::function<void(const Notification&)>& task);
};
