#pragma once

#include "platform/core/Object.h"
#include "platform/ui/UIInterfaceOrientation.h"

#include <QImage>
#include <QRectF>

#include <memory>

class CALayer;
class UIWindow;

// The phone's screen: shows the windows, in a desktop window when there is a display.
class UIScreen : public Object {
    Q_OBJECT
    Q_PROPERTY(double brightness READ brightness WRITE setBrightness NOTIFY brightnessChanged)
public:
    static UIScreen& mainScreen();

    QRectF bounds() const {
        return isLandscape(orientation_) ? QRectF(0, 0, 667, 375) : QRectF(0, 0, 375, 667);
    }
    double scale() const { return 2; } // pixels a point

    // Pages don't set this: they say what they allow, and ScreenRotation follows them.
    UIInterfaceOrientation orientation() const { return orientation_; }
    void setOrientation(UIInterfaceOrientation orientation);
    Q_SIGNAL void orientationChanged();

    double brightness() const { return brightness_; }
    void setBrightness(double brightness);
    Q_SIGNAL void brightnessChanged();

    Q_SIGNAL void firstResponderChanged();

    // Shows the phone on the desktop. The window may be resized; the screen is drawn as sharp as the display
    // allows.
    void openDesktopWindow(const QString& title);

    // What the screen shows now, laid out and complete, with or without a display.
    QImage picture();
    // Lets events, layout and animations run until nothing more is due, at most for the given time.
    // False when something still moves then.
    bool settle(double seconds = 5);

private:
    friend class CALayer;
    friend class LayerRenderer;
    friend class UIApplication;
    friend class UIView;
    friend class UIWindow;

    friend class ScreenWidget;

    UIScreen();
    ~UIScreen() override;
    void needsFrame();
    void layoutWindows();
    CALayer& rootLayer();

    struct Impl;
    std::unique_ptr<Impl> impl;
    double brightness_ = 1;
    UIInterfaceOrientation orientation_ = UIInterfaceOrientation::Portrait;
};
