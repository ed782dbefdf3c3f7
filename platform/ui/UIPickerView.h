/*
 * Declares a picker and the delegate that it asks for its contents. Counts, titles and sizes come
 * in from the delegate, and choices go back to it through pickerViewDidSelectRow. The picker does
 * not watch the data: after a change in the number of rows or components, one of the reload
 * methods has to be called.
 */
#pragma once

#include "platform/core/Weak.h"
#include "platform/ui/components/PickerWheel.h"

class UIPickerView;

// What a picker's wheels hold, and who hears of a choice.
class UIPickerViewDelegate {
public:
    virtual ~UIPickerViewDelegate() = default;
    virtual int numberOfComponentsInPickerView(UIPickerView*) { return 1; }
    // This and titleForRow have no default, so a delegate has to supply both.
    virtual int numberOfRowsInComponent(UIPickerView*, int component) = 0;
    virtual QString titleForRow(UIPickerView*, int row, int component) = 0;
    virtual double widthForComponent(UIPickerView*, int) { return 0; } // 0: shares the room that is left
    virtual double rowHeightForComponent(UIPickerView*, int) { return 34; }
    virtual void pickerViewDidSelectRow(UIPickerView*, int /*row*/, int /*component*/) {}
};

// Wheels side by side; the row in the middle of each is chosen.
class UIPickerView : public UIView {
    Q_OBJECT
    Q_PROPERTY(QColor textColor READ textColor WRITE setTextColor)
public:
    UIPickerView() : UIPickerView(QRectF()) {}
    explicit UIPickerView(const QRectF& frame);
    ~UIPickerView() override;

    Weak<UIPickerViewDelegate> delegate() const { return delegate_; }
    // Loads the wheels at once, so the delegate must be ready to answer when it is set.
    void setDelegate(const Weak<UIPickerViewDelegate>& delegate);

    // 0 for a component that does not exist.
    int numberOfRowsInComponent(int component) const;
    int selectedRowInComponent(int component) const;
    void selectRow(int row, int component, bool animated);
    void reloadAllComponents();
    void reloadComponent(int component);

    const QColor& textColor() const { return textColor_; }
    void setTextColor(const QColor& color);

    QSizeF intrinsicContentSize() const override { return {320, 216}; }
    QSizeF sizeThatFits(const QSizeF& size) const override;
    void layoutSubviews() override;
    void drawRect(QPainter& painter, const QRectF& rect) override;

private:
    void loadWheels();

    // Held weakly, so it may vanish while the picker lives; it is checked before it is asked.
    Weak<UIPickerViewDelegate> delegate_;
    // A wheel's place in the list is its component number.
    QList<Ref<PickerWheel>> wheels;
    QColor textColor_;
};
