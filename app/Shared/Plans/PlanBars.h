#pragma once

#include "app/ZQFramework/Controller/ZQViewController.h"
#include "platform/ui/UIButton.h"
#include "platform/ui/UINavigationItem.h"

class UILabel;

// The navigation bars of plans and trainings, which are not the usual dark one.
namespace PlanBars {
inline const QColor lightColor{241, 241, 241};
inline const QColor textColor{51, 51, 51};

Ref<UILabel> titleLabel(const QString& title, const QSizeF& size = {100, 44});
Ref<UIButton> button(const QString& image, const QString& label, QObject* owner, const Block& action);
Ref<UIBarButtonItem> item(const QString& image, const QString& label, QObject* owner, const Block& action);

// The first item stands where other pages have their back arrow.
void setLeftItems(ZQViewController& page, const UINavigationItem::Items& items);
void setColor(ZQViewController& page, const QColor& color);
void makeLight(ZQViewController& page, const QString& title, const QColor& color);
}
