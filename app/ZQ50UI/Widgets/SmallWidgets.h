#pragma once

#include "platform/ui/UIButton.h"
#include "platform/ui/UITableViewCell.h"

// Takes no touches itself: those beside its controls reach what lies below it.
class ZQNoResponseView : public UIView {
    Q_OBJECT
public:
    using UIView::UIView;
    UIView* hitTest(const QPointF& point, const UIEvent* event = nullptr) override;
};

// A button with room on its left and right.
class ZQIntrinsicButton : public UIButton {
    Q_OBJECT
    FIELD(UIEdgeInsets, insets)
public:
    using UIButton::UIButton;
    QSizeF intrinsicContentSize() const override;
    QRectF contentRectForBounds(const QRectF& bounds) const override;
};

// A row whose contents take touches also where they reach out of it.
class FirstCell : public UITableViewCell {
    Q_OBJECT
public:
    FirstCell() : FirstCell(Default) {}
    explicit FirstCell(Style style, const QString& reuseIdentifier = {});
    UIView* hitTest(const QPointF& point, const UIEvent* event = nullptr) override;
};

// A tick that a tap sets and takes away, with a caption. (ZQCheckbox, with its images set from outside, is
// the other.)
class ZQCheckBox : public UIControl {
    Q_OBJECT
    Q_PROPERTY(bool checked READ isChecked WRITE setChecked NOTIFY checkedChanged)
    Q_PROPERTY(QString text READ text WRITE setText)
public:
    ZQCheckBox() : ZQCheckBox(QRectF()) {}
    explicit ZQCheckBox(const QRectF& frame);

    bool isChecked() const { return checked; }
    void setChecked(bool isChecked);
    Q_SIGNAL void checkedChanged();
    QString text() const { return label->text(); }
    void setText(const QString& text) { label->setText(text); }

    // Call setNeedsLayout() after a change.
    UIImage checkedImage, uncheckedImage;
    QColor checkedTextColor{100, 100, 100}, uncheckedTextColor{150, 150, 150};

    void layoutSubviews() override;

private:
    bool checked = false;
    Ref<UIImageView> icon;
    Ref<UILabel> label;
};

// Shows the small variant of a picture, or the picture itself when there is none.
void setSmallImageWithURL(UIImageView* view, const QString& address);
