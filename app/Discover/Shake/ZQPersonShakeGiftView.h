#pragma once

#include "platform/ui/UILabel.h"

// What a shake has won. Its model is any object or map with "lotteryStatus", "prizeType", "bellValue",
// "imgUrl", "title", "price" and "remind".
class ZQPersonShakeGiftView : public UIView {
    Q_OBJECT
public:
    using UIView::UIView;

    const QVariant& model() const { return prize; }
    void setModel(const QVariant& model);

private:
    void addViews();
    void addPrize(const QString& image, const QString& first, const QString& second);
    void addEbook();
    void addConsolation();
    std::pair<UILabel*, UILabel*> addLines(const QString& first, const QString& second, double gap);
    UILabel* addLabel(const QString& text, const QRectF& frame, const QColor& color);
    QVariant field(const char* name) const;

    QVariant prize;
};
