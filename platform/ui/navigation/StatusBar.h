#pragma once

#include "platform/ui/UIViewController.h"

#include <QTimer>

// The strip at the upper edge of the screen: reception, time and battery, above the application's windows.
class StatusBar : public UIView {
    Q_OBJECT
public:
    StatusBar();

    void show(UIStatusBarStyle style, bool isHidden, bool animated);
    void drawRect(QPainter& painter, const QRectF& rect) override;

private:
    void keepTime();
    void drawReception(QPainter& painter) const;
    void drawBattery(QPainter& painter) const;
    QColor color() const { return style == UIStatusBarStyle::LightContent ? Qt::white : Qt::black; }

    UIStatusBarStyle style = UIStatusBarStyle::Default;
    QTimer clock;
    QString shownTime;
};
