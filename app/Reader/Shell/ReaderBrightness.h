#pragma once

#include "platform/ui/UIPanGestureRecognizer.h"
#include "platform/ui/UIView.h"

// How bright the reader is, from 0 to 1: a veil that lies over everything. Day and night each have a
// brightness of their own, unless the reader follows the screen's.
class ReaderBrightness : public Object {
public:
    ReaderBrightness(UIView* readerView, bool isNightMode);
    ~ReaderBrightness() override;

    static void storeDefaults(); // where nothing is stored yet

    const Ref<UIView> brightnessView;

    double value() const { return value_; }
    double storedValue() const;
    void setIsNightMode(bool isNightMode);

    void choose(double value, bool followsScreen); // on the settings panel
    void changeBrightnessWithGesture(const UIPanGestureRecognizer& pan);

    // On the window it also dims what the reader presents.
    void coverWindow();
    void leaveWindow();

private:
    double wantedValue() const;
    void resetBrightNess();
    void changeBrightnessTo(double value);
    void tellOfLimit(double direction);
    void store();
    void cover(UIView* view);

    UIView* const readerView;
    bool nightMode = false;
    double value_ = 1;
};
