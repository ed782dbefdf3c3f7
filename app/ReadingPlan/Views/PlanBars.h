/*
 * Builds the buttons and the light title for navigation bars and tints the page's own bar
 * background.
 */
#pragma once

#include "app/ZQFramework/Category/UIBarButtonItemFactory.h"
#include "app/ZQFramework/Controller/ZQViewController.h"
#include "platform/ui/UILabel.h"

// The navigation bars of the trainings' pages, which are not the usual dark one.
namespace PlanBars {
inline Ref<UIBarButtonItem> item(const QString& image, const QString& label, Object* owner,
                                 const Block& action) {
    const auto made = itemWithImageName(image, owner, action);
    // The button is made from an image, so this label gives screen readers a text to speak.
    made->customView()->accessibilityLabel = label;
    return made;
}

inline void setColor(ZQViewController& page, const QColor& color) {
    // A page may return null here, as TrainingListController does; nothing is coloured then.
    if (UIView* background = page.navigationBarBackground()) background->setBackgroundColor(color);
}

inline void makeLight(ZQViewController& page, const QString& title, const QColor& color) {
    const auto label = make<UILabel>(QRectF(0, 0, 100, 44));
    label->setText(title);
    label->setFont(UIFont::systemFontOfSize(18));
    label->setTextColor({51, 51, 51});
    label->setTextAlignment(NSTextAlignment::Center);
    page.navigationItem()->setTitleView(label);
    setColor(page, color);
}
}
