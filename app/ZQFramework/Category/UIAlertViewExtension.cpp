/*
 * Builds an alert with a single button and shows it at once.
 */
#include "app/ZQFramework/Category/UIAlertViewExtension.h"

void showWithTitle(const QString& title, const QString& message, const QString& button) {
    make<UIAlertView>(title, message, nullptr, button)->show();
}
