#pragma once

#include "platform/ui/Look.h"
#include "platform/ui/UIButton.h"

struct TagStyle {
    UIFont font = UIFont::systemFontOfSize(Look::detailSize);
    QColor textColor = Look::text();
    QColor backgroundColor = Look::fill();
    QColor borderColor;
    double borderWidth = 0;
    double cornerRadius = Look::cornerRadius;
    UIEdgeInsets padding = makeInsets(6, 12, 6, 12);
    UIImage deleteMark; // on the upper right corner
};

// Short texts to be tapped, side by side in as many lines as they need. Its natural height follows its width.
class TagCloudView : public UIView {
    Q_OBJECT
    Q_PROPERTY(UIEdgeInsets padding READ padding WRITE setPadding)
    Q_PROPERTY(double interitemSpacing READ interitemSpacing WRITE setInteritemSpacing)
    Q_PROPERTY(double lineSpacing READ lineSpacing WRITE setLineSpacing)
public:
    using UIView::UIView;

    const UIEdgeInsets& padding() const { return padding_; }
    void setPadding(const UIEdgeInsets& padding);
    double interitemSpacing() const { return spacing.width(); }
    void setInteritemSpacing(double distance);
    double lineSpacing() const { return spacing.height(); }
    void setLineSpacing(double distance);

    void addTag(const QString& text, const TagStyle& style = {});
    void removeTagAtIndex(int index);
    void removeAllTags();
    const QList<Ref<UIButton>>& tagButtons() const { return buttons; } // their colours may be changed
    Q_SIGNAL void tagTapped(int index);

    void layoutSubviews() override;
    QSizeF intrinsicContentSize() const override;
    qreal wrappedHeight(qreal width) const override { return sizeThatFits({width, 0}).height(); }
    QSizeF sizeThatFits(const QSizeF& size) const override;

private:
    QList<QRectF> framesInWidth(double width) const;
    void tagsChanged();

    QList<Ref<UIButton>> buttons;
    QList<Ref<UIView>> marks; // one a button, empty without a deleteMark
    UIEdgeInsets padding_;
    QSizeF spacing{Look::gap, Look::gap};
};
