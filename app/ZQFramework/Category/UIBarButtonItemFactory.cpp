/*
 * Makes bar button items and ties taps to what they run. An item with an image holds a button,
 * whose taps are passed on to the item.
 */
#include "app/ZQFramework/Category/UIBarButtonItemFactory.h"

Ref<UIBarButtonItem> itemWithImage(const UIImage& image) {
    const auto button = UIButton::buttonWithType(UIButton::Custom);
    button->setImage(image);
    button->setSize(image.size());
    const auto item = itemWithView(button);
    // The button sends its tap to the item, so an action set on the item later with setTarget or
    // setCommand applies to it too.
    button->addTarget(item.get(), &UIBarButtonItem::send, UIControl::TouchUpInside);
    return item;
}

void setCommand(UIBarButtonItem* item, const Ref<Command>& command) {
    item->setTarget(item, [command](UIBarButtonItem* sender) {
        // Whether the command is enabled is asked at the tap, not when it is set. A null command
        // makes the tap do nothing.
        if (command && command->enabled()) command->execute(QVariant::fromValue(Ref(sender)));
    });
}

Ref<UIBarButtonItem> itemWithTitle(const QString& title, QObject* target, UIBarButtonItem::Action action) {
    const auto item = itemWithTitle(title);
    item->setTarget(target, std::move(action));
    return item;
}
