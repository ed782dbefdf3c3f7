#include "app/ZQFramework/Category/UIAlertViewExtension.h"

namespace {
class AlertBlockHolder : public Object, public UIAlertViewDelegate {
public:
    explicit AlertBlockHolder(AlertBlock block) : block(std::move(block)) {}

    void alertViewClickedButton(UIAlertView* alert, int index) override {
        const Ref<AlertBlockHolder> self = this;
        alert->delegate = nullptr;
        alert->attach("alertBlock", {});
        if (block) block(alert, index);
    }

private:
    const AlertBlock block;
};
}

void setAlertBlock(UIAlertView* alert, AlertBlock block) {
    const auto holder = make<AlertBlockHolder>(std::move(block));
    alert->attach("alertBlock", QVariant::fromValue(Ref<Object>(holder)));
    alert->delegate = holder;
}

Ref<UIAlertView> showWithTitle(const QString& title, const QString& message,
                               const Weak<UIAlertViewDelegate>& delegate, int tag,
                               const QString& cancelButtonTitle, const QStringList& otherButtonTitles) {
    const auto alert = make<UIAlertView>(title, message, delegate, cancelButtonTitle, otherButtonTitles);
    alert->setTag(tag);
    alert->show();
    return alert;
}
