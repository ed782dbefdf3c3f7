/*
 * Declares a media page whose one view is either embedded in parentView or presented by parent.
 * Both are weak pointers, so the page does not keep the reader behind it alive, and the code
 * checks them before use.
 */
#pragma once

#include "app/Reader/Media/MediaPage.h"
#include "app/Reader/Media/ZQReaderNetworkUtility.h"
#include "app/Reader/Media/ZQVideoView.h"
#include "platform/ui/UIActivityIndicatorView.h"

// Plays a video of a book over its element, or across the whole screen. It starts when its view loads.
class ZQVideoPlayerViewController : public MediaPage {
    Q_OBJECT
    FIELD(Ref<ZQVideoView>, videoView)
    FIELD(Ref<UIButton>, resizeBtn)
    FIELD(Ref<UIActivityIndicatorView>, indicatorView)
public:
    ZQVideoPlayerViewController() = default;
    ZQVideoPlayerViewController(UIViewController& parent, const QRectF& initialFrame); // in the parent's view

    // Set before the view loads, it starts playing then; playVideo() replaces it.
    QString videoFilePath;
    QPointer<UIView> parentView;

    void showInParentView();
    void playVideo(const QString& source);
    void stop() override;
    // Merely the opposite of isPlaying(); it does not look at finished.
    bool isPlayStoped() const { return !isPlaying(); }

    void viewDidLoad() override;
    void viewDidLayoutSubviews() override;
    bool prefersStatusBarHidden() override { return true; }
    UIInterfaceOrientationMask supportedInterfaceOrientations() override { return MaskLandscape; }

    Q_SLOT void resizeBtnClicked();

private:
    void startPlayFile(const QString& path) override;
    void doPlayMediaWithFilePath(const QString& path);
    void updatePlayStatus() override;
    void didFail() override;
    void enterFullScreen();
    void leaveFullScreen();

    QPointer<UIViewController> parent;
    // In the coordinates of the parent's view, and converted to parentView each time the video is
    // embedded.
    QRectF initialFrame;
    Ref<ZQReaderNetworkUtility> network;
    bool isFullScreen = false;
    // Set by stop() and cleared by playVideo().
    bool finished = false;
};
