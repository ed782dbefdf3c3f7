#pragma once

#include "app/ZQ50UI/Widgets/ZQXibView.h"
#include "platform/ui/UIButton.h"

// Two titles side by side, maybe with counts, and a mark that moves below the chosen one.
class TBSegmentedControl : public ZQXibControl {
    Q_OBJECT
    FIELD(Ref<UIButton>, button1)
    FIELD(Ref<UIButton>, button2)
    FIELD(Ref<UIView>, indicatorView)
    FIELD(Ref<NSLayoutConstraint>, indicatorCenterX)
    Q_PROPERTY(int selectedSegmentIndex READ selectedSegmentIndex WRITE setSelectedSegmentIndex NOTIFY
                   selectedSegmentIndexChanged)
public:
    TBSegmentedControl() : TBSegmentedControl(QRectF()) {}
    explicit TBSegmentedControl(const QRectF& frame);

    int selectedSegmentIndex() const { return selected; } // -1 until one is chosen
    void setSelectedSegmentIndex(int index);
    Q_SIGNAL void selectedSegmentIndexChanged();
    void setTitle(const QString& title, const QString& countString, int index);

    Q_SLOT void select1() { setSelectedSegmentIndex(0); }
    Q_SLOT void select2() { setSelectedSegmentIndex(1); }

private:
    UIButton* buttonAt(int index) const;
    void moveIndicator();
    void colourTitles();

    int selected = -1;
    bool presented = false; // has shown a choice before
};
