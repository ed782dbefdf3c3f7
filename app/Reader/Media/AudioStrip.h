#pragma once

#include "app/Reader/Media/ZQAudioPlayerViewController.h"
#include "platform/ui/popover/PopoverController.h"

// The audio page in its popover over a view, and the floating button that brings it back.
class AudioStrip : public Object, public PopoverControllerDelegate {
public:
    explicit AudioStrip(UIView& host);

    const Ref<ZQAudioPlayerViewController> player = make<ZQAudioPlayerViewController>();

    void play(const QString& source, bool isHttpUrl); // what plays already goes on
    void showFrom(const QRectF& rect);
    void hide();
    void close();

private:
    void showAudioButton();
    void popoverControllerDidDismiss(PopoverController*) override { showAudioButton(); }

    UIView& host;
    const Ref<PopoverController> popover = make<PopoverController>(player);
    Ref<UIButton> audioBtn;
};
