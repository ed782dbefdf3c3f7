#pragma once

#include "platform/ui/UIView.h"

// Lies over a cover while its book comes: a ring that fills, around the sign of what a tap does.
class ZQBSLoadingProgressView : public UIView {
    Q_OBJECT
public:
    ZQBSLoadingProgressView() { setUserInteractionEnabled(false); }

    double currentProgress() const { return progress; }
    void setCurrentProgress(double progress); // from 0 to 1; anything else shows as 0
    bool isPaused() const { return paused; }
    void turnToPauseState() { setPaused(true); }
    void resumeDownloadState() { setPaused(false); }

    void drawRect(QPainter& painter, const QRectF& rect) override;

private:
    void setPaused(bool isPaused);

    double progress = 0;
    bool paused = false;
};
