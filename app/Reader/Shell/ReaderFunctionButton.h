#pragma once

#include "platform/ui/UIButton.h"

// A button of a reader's bottom bar: its title stands below its icon.
class ReaderFunctionButton : public UIButton {
    Q_OBJECT
public:
    explicit ReaderFunctionButton(const QString& title = {}, const QString& imageName = {});

    QRectF imageRectForContentRect(const QRectF& content) const override;
    QRectF titleRectForContentRect(const QRectF& content) const override;
};
