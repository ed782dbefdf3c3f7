#pragma once

#include "platform/ui/UIViewController.h"

// Screens by their link strings:
//     sb://BookStore/BookDetailController   the scene of that name in the storyboard BookStore
//     sb://BookStore                        the storyboard's first scene
//     xib://RechargeViewController          the class, its view from the layout file of the same name
//     code://PostContentController          the class
// Null, and logged, when a link names no screen.
Ref<UIViewController> instantiateController(const QString& link);

// A link that an object carries: layout files give it to placeholders (UILink="sb://Home"), which the tab bar
// replaces by the screen that it names. Null when there is none.
QString UILink(const Object& object);
void setUILink(Object& object, const QString& link);
