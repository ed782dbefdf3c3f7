#pragma once

#include "platform/ui/UIButton.h"
#include "platform/ui/UIScrollView.h"

class BZDSegmentButton : public UIButton {
    Q_OBJECT
};

// Titles in a row, one of them chosen. They stand in the middle when they fit, and scroll when they don't.
class BZDSegmentView : public UIControl {
    Q_OBJECT
    FIELD(UIFont, titleFont)
    FIELD(UIFont, selectedTitleFont)
    FIELD(QColor, titleColor)
    FIELD(QColor, selectedTitleColor)
    FIELD(double, interItemSpace)
    FIELD(double, layoutOffset) // how far a row that scrolls reaches out of the view on both sides
    Q_PROPERTY(int selectedSegmentIndex READ selectedSegmentIndex WRITE setSelectedSegmentIndex NOTIFY
                   selectedSegmentIndexChanged)
public:
    BZDSegmentView() : BZDSegmentView(QRectF()) {}
    explicit BZDSegmentView(const QRectF& frame);

    // In the looks that are set at the time.
    void insertSegmentButtonWithTitle(const QString& title);
    const QList<Ref<BZDSegmentButton>>& items() const { return buttons; }
    UIScrollView* scrollView() const { return row.get(); }

    int selectedSegmentIndex() const { return selected; }
    void setSelectedSegmentIndex(int index);
    Q_SIGNAL void selectedSegmentIndexChanged();
    void refreshUI(); // after the titles have been added

    void layoutSubviews() override;

private:
    void updateSegmentButton();
    void updateScrollOffset();
    double titleWidth(const UIButton& button) const;

    Ref<UIScrollView> row;
    QList<Ref<BZDSegmentButton>> buttons;
    int selected = 0;
    int lastSelected = 0;
};
