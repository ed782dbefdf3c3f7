#pragma once

#include "platform/core/Weak.h"
#include "platform/ui/UIFont.h"
#include "platform/ui/UIWindow.h"

class UIAlertView;

class UIAlertViewDelegate {
public:
    virtual ~UIAlertViewDelegate() = default;
    virtual void alertViewClickedButton(UIAlertView*, int /*index*/) {}
    virtual void alertViewDidDismiss(UIAlertView*, int /*buttonIndex*/) {}
};

// A question or a message in the middle of the screen, above everything else, until a button answers it.
class UIAlertView : public UIView {
    Q_OBJECT
public:
    UIAlertView(const QString& title, const QString& message,
                const Weak<UIAlertViewDelegate>& delegate = nullptr, const QString& cancelButtonTitle = {},
                const QStringList& otherButtonTitles = {});
    ~UIAlertView() override;

    QString title;
    QString message;
    Weak<UIAlertViewDelegate> delegate;

    // The cancel button, when there is one, has the index 0.
    int addButton(const QString& title);
    QString buttonTitleAtIndex(int index) const { return buttonTitles.value(index); }
    int cancelButtonIndex() const { return hasCancelButton ? 0 : -1; }

    // For further views, such as a check box: all of the alert above its buttons, which move down by the
    // extra height.
    UIView* contentView() const { return content.get(); }
    double extraHeight = 0;

    void show(); // it keeps itself until it is answered
    bool isVisible() const { return bool(screen); }
    void dismissWithClickedButtonIndex(int index, bool animated);

private:
    void build();
    double addText(const QString& text, const UIFont& font, double y);
    double addButtons(double y);
    void addButtonView(int index, const QRectF& frame);
    void clicked(int index);

    const Ref<UIView> content = make<UIView>();
    QStringList buttonTitles;
    bool hasCancelButton = false;
    Ref<UIWindow> screen;
    Ref<UIAlertView> self;
    QPointer<UIWindow> keyWindowBefore;
};
