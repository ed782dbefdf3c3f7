/*
 * Declares a spinner that leaves its picture to a child view and keeps the switches itself. It
 * starts out stopped and hides when stopped, so nothing is seen until startAnimating() is called.
 */
#pragma once

#include "platform/ui/UIView.h"

// Turns while something is going on.
class UIActivityIndicatorView : public UIView {
    Q_OBJECT
    Q_PROPERTY(
        Style activityIndicatorViewStyle READ activityIndicatorViewStyle WRITE setActivityIndicatorViewStyle)
    Q_PROPERTY(QColor color READ color WRITE setColor)
    Q_PROPERTY(bool hidesWhenStopped READ hidesWhenStopped WRITE setHidesWhenStopped)
    Q_PROPERTY(bool animating READ isAnimating WRITE setAnimating)
public:
    enum Style { WhiteLarge, White, Gray };
    Q_ENUM(Style)

    UIActivityIndicatorView() : UIActivityIndicatorView(White) {}
    explicit UIActivityIndicatorView(Style style);

    Style activityIndicatorViewStyle() const { return style; }
    void setActivityIndicatorViewStyle(Style style); // also sets the colour
    const QColor& color() const { return color_; }
    void setColor(const QColor& color);
    bool hidesWhenStopped() const { return hides; }
    void setHidesWhenStopped(bool hides);

    void startAnimating() { setAnimating(true); }
    void stopAnimating() { setAnimating(false); }
    // Tells what was asked for: it is also true while the view has no window and nothing turns.
    bool isAnimating() const { return animating; }
    void setAnimating(bool animating);

    void layoutSubviews() override;
    QSizeF intrinsicContentSize() const override;
    // The offered size is ignored, as the style alone decides.
    QSizeF sizeThatFits(const QSizeF&) const override { return intrinsicContentSize(); }
    void didMoveToWindow() override;

private:
    // Must follow each change of hides, animating or the window; calling it again without a change
    // does no harm.
    void refresh();

    // Has no default here; the constructor sets it through the setter.
    Style style;
    QColor color_;
    bool hides = true;
    bool animating = false;
    // Held as a plain UIView because its drawing class is known only to the implementation.
    Ref<UIView> wheel;
};
