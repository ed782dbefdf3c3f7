/*
 * Declares the two bars of reading aloud: one with the buttons for going back and turning off, one
 * with the choices. The control bar hands its choices on as signals and leaves the speaking to
 * whoever listens.
 */
#pragma once

#include "app/Reader/Speech/ZQReaderTimingButton.h"
#include "platform/ui/UIButton.h"
#include "platform/ui/UIScrollView.h"
#include "platform/ui/UISegmentedControl.h"
#include "platform/ui/UISlider.h"

// In the place of the reader's top bar while it reads aloud.
class ZQTTSTopToolBar : public ZQXibView {
    Q_OBJECT
    FIELD(Ref<UIButton>, backButton)
    FIELD(Ref<UIButton>, turnOffButton)
public:
    explicit ZQTTSTopToolBar(const QRectF& frame = {0, 20, 375, 45});
};

// Speed, voice and sleep timer.
class ZQTTSControlToolBar : public ZQXibView {
    Q_OBJECT
    FIELD(Ref<UISlider>, speechRateSlider)
    FIELD(Ref<UIScrollView>, vcnScrollView)
    FIELD(QList<Ref<ZQReaderTimingButton>>, timingButtons)
public:
    static constexpr double barHeight = 210;

    explicit ZQTTSControlToolBar(const QRectF& frame = {0, 0, 375, barHeight});

    QPointer<ZQReaderTimingButton> curSelectedTimingBtn; // chosen ones begin paused

    Q_SIGNAL void speechRateDidChanged(double rate); // it is stored already
    Q_SIGNAL void speechVoiceChanged(const QString& name);
    // Comes with a new choice only; deselecting a button sends nothing.
    Q_SIGNAL void didStartTiming(int seconds);
    // Comes when a countdown has run out, not when it is switched off by a touch.
    Q_SIGNAL void timingDidEnded();

private:
    void initSlider();
    void initVoices();
    void resetVcnSegment();
    Q_SLOT void moreBtnClicked();
    void timingBtnClicked(ZQReaderTimingButton* button);
    void timingEnd();

    Ref<UISegmentedControl> vcnSegment;
    // Outlives the segments, which are rebuilt, and tells which of them to select again.
    QString curVcnName;
};
