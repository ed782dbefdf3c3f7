#include "app/ZQFramework/Category/UIBarButtonItemFactory.h"

namespace {
const QByteArray commandKey = "command";
}

Ref<UIBarButtonItem> itemWithImage(const UIImage& image) {
    const auto button = UIButton::buttonWithType(UIButton::Custom);
    button->setImage(image);
    button->setSize(image.size());
    const auto item = itemWithView(button);
    button->addTarget(
        item.get(),
        [item = item.get()] {
            const auto command = item->attached(commandKey).value<Ref<Command>>();
            if (command && command->enabled()) command->execute(QVariant::fromValue(Ref(item)));
        },
        UIControl::TouchUpInside);
    return item;
}

void setCommand(UIBarButtonItem* item, const Ref<Command>& command) {
    item->attach(commandKey, QVariant::fromValue(command));
}

Ref<UIBarButtonItem> itemWithTitle(const QString& title, QObject* target, UIBarButtonItem::Action action) {
    const auto item = itemWithTitle(title);
    item->setTarget(target, std::move(action));
    return item;
}
