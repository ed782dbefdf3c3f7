#pragma once

#include "platform/core/Weak.h"
#include "platform/ui/NSAttributedString.h"
#include "platform/ui/UIButton.h"

class PopupController;

// A button of a popup. Its handler runs before the popup closes.
class PopupButtonItem : public Object {
    Q_OBJECT
public:
    NSAttributedString buttonTitle;
    QColor backgroundColor{Qt::white};
    QColor borderColor;
    double borderWidth = 0;
    double cornerRadius = 0;
    double buttonHeight = 50;
    std::function<void(PopupButtonItem*)> selectionHandler;
    bool isUsual = false; // the answer that Return gives

    static Ref<PopupButtonItem> defaultButtonItem(const NSAttributedString& title, const QColor& background);
};

// How a popup looks and moves.
struct PopupTheme {
    enum Style { ActionSheet, Centered, FullScreen };
    enum Presentation { FadeIn, SlideInFromTop, SlideInFromBottom, SlideInFromLeft, SlideInFromRight };
    enum Mask { Clear, Dimmed };

    static PopupTheme defaultTheme(); // a sheet that rises from the lower edge

    QColor backgroundColor{234, 234, 234, 230};
    double cornerRadius = 0;
    UIEdgeInsets popupContentInsets;
    Style popupStyle = ActionSheet;
    Presentation presentationStyle = SlideInFromBottom;
    bool dismissesOppositeDirection = false;
    Mask maskType = Dimmed;
    bool shouldDismissOnBackgroundTouch = true;
    double contentVerticalPadding = 5;
    double titleVerticalPadding = 0.5;
    double animationDuration = 0.3;
};

class PopupControllerDelegate {
public:
    virtual ~PopupControllerDelegate() = default;
    virtual void popupControllerDidPresent(PopupController*) {}
    virtual void popupControllerWillDismiss(PopupController*, const QString& /*buttonTitle*/) {}
    virtual void popupControllerDidDismiss(PopupController*, const QString& /*buttonTitle*/) {}
};

// A title, views and buttons below each other, over a mask in the key window. It keeps itself while it is
// shown.
class PopupController : public Actor {
    Q_OBJECT
public:
    using Buttons = QList<Ref<PopupButtonItem>>;

    PopupController(const NSAttributedString& title, const QList<Ref<UIView>>& contents,
                    const Buttons& buttonItems, const Ref<PopupButtonItem>& destructiveButtonItem = nullptr);
    ~PopupController() override;

    PopupTheme theme = PopupTheme::defaultTheme();
    Weak<PopupControllerDelegate> delegate;
    QPointer<UIButton> usualAnswer; // that Return gives, as long as no other has been chosen

    void presentPopupControllerAnimated(bool animated);
    void dismissPopupControllerAnimated(bool animated, const QString& buttonTitle = {});
    bool isPresented() const { return bool(mask); }
    UIView* popupView() const { return panel.get(); }
    Q_SIGNAL void closed(); // however that came

private:
    void build(double width);
    double addBelow(const Ref<UIView>& view, const QSizeF& size, double y);
    Ref<UIButton> makeButton(const Ref<PopupButtonItem>& item);
    QRectF restingFrame(const QSizeF& size) const;
    void away(bool isLeaving);
    void gone(const QString& buttonTitle);

    NSAttributedString title;
    QList<Ref<UIView>> contents;
    Buttons buttonItems;
    Ref<UIView> mask;
    Ref<UIView> panel;
    Ref<PopupController> self; // while it is shown
    bool isOpening = false;
    bool isClosing = false;
};
