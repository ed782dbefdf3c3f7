/*
 * Shows one video either inside parentView or as a presented full screen page, moving the same
 * view between the two. A source goes through playVideo() to startPlayFile(), where a web address
 * must first pass the network question, and then to doPlayMediaWithFilePath(), which ties the
 * player to the picture view and the spinner. The finished flag links the steps that end later:
 * once stop() has set it, a late answer starts nothing and a closing full screen page is not put
 * back.
 */
#include "app/Reader/Media/ZQVideoPlayerViewController.h"

#include "app/Common/ZQGlobal.h"
#include "app/Reader/Media/Notifications.h"
#include "app/Reader/Media/ZQVideoZoomTransition.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "platform/core/Classes.h"
#include "platform/ui/input/DeskKeys.h"

REGISTER_CLASS(ZQVideoPlayerViewController)

ZQVideoPlayerViewController::ZQVideoPlayerViewController(UIViewController& parent, const QRectF& initialFrame)
    : parent(&parent), initialFrame(initialFrame) {
    // The zoom starts from the small frame. Its centre is converted out of the parent's view,
    // while the bounds carry only the size, with their origin at zero.
    const auto zoom = make<ZQVideoZoomTransition>(0.5);
    zoom->initialCenter = zoom->convertPointFromView(initialFrame.center(), *parent.view());
    zoom->initialBounds = QRectF({}, initialFrame.size());
    zq_setModalTransition(*this, zoom);
}

void ZQVideoPlayerViewController::showInParentView() {
    if (!parent || !parentView) return;
    // The transform and the resizing mask are cleared first, because full screen may have left its
    // own and the frame is only meaningful on an untransformed view.
    view()->setTransform({});
    view()->setAutoresizingMask({});
    view()->setFrame(parent->view()->convertRectToView(initialFrame, parentView));
    beginAppearanceTransition(true, true);
    parentView->addSubview(view());
    endAppearanceTransition();
}

void ZQVideoPlayerViewController::viewDidLoad() {
    MediaPage::viewDidLoad();
    if (!videoFilePath.isEmpty()) playVideo(videoFilePath);
}

// A narrow video does without the slider, then without the time.
void ZQVideoPlayerViewController::viewDidLayoutSubviews() {
    MediaPage::viewDidLayoutSubviews();
    // With 70 points of room the slider would be 60 wide and is hidden, while the time stays. With
    // 4 points the time goes as well, and the slider's width is held at 0.
    const double room = timeLabel->x() - playBtn->right();
    timeLabel->setHidden(room < 5);
    slider->setFrame({playBtn->right() + 5, 10, std::max(room - 10, 0.0), 20});
    slider->setHidden(slider->width() <= 60);
}

void ZQVideoPlayerViewController::playVideo(const QString& source) {
    post(kZQVideoPlayerWillPlayVideoNotification);
    videoFilePath = source;
    finished = false;
    handleFile(source);
}

void ZQVideoPlayerViewController::stop() {
    // Set before the base class stops, so that whatever runs from there on already sees the video
    // as finished.
    finished = true;
    MediaPage::stop();
}

void ZQVideoPlayerViewController::startPlayFile(const QString& path) {
    if (!isHttpUrl) return doPlayMediaWithFilePath(path);
    // Kept in a member because the user may answer long after this method has returned.
    network = make<ZQReaderNetworkUtility>(ZQReaderNetworkUtility::Settings{
        ZQGlobal::isPermitUseMobileData, ZQGlobal::isNoWarningForPermitUseMobileData,
        ZQGlobal::setPermitUseMobileData, ZQGlobal::setNoWarningForPermitUseMobileData});
    network->dealNetwork("允许使用移动流量观看在线视频",
                         "已禁用移动网络观看视频，请到个人中心->通用->设置中更改",
                         [this, path](bool allowed) {
                             if (finished) return;
                             if (allowed) return doPlayMediaWithFilePath(path);
                             post(kZQVideoPlayerStopPlayVideoNotification);
                         });
}

void ZQVideoPlayerViewController::doPlayMediaWithFilePath(const QString& path) {
    playFile(path);
    videoView->setPlayer(player().player());
    connect(player().player(), &MediaPlayback::ready, this, [this] { indicatorView->stopAnimating(); });
}

void ZQVideoPlayerViewController::updatePlayStatus() {
    playBtn->setImage(UIImage::imageNamed(isPlaying() ? "movie_pause" : "movie_play"));
    playBtn->accessibilityLabel = isPlaying() ? "暂停" : "播放";
}

void ZQVideoPlayerViewController::didFail() {
    ZQHUD::alertWithMessage("无法播放该视频");
    post(kZQVideoPlayerStopPlayVideoNotification);
}

void ZQVideoPlayerViewController::resizeBtnClicked() {
    // A second click during the zoom is ignored, since the view is then still between its two
    // places. Without a parent there is nothing to present from.
    if (!parent || isBeingPresented() || isBeingDismissed()) return;
    isFullScreen = !isFullScreen;
    resizeBtn->setImage(UIImage::imageNamed(isFullScreen ? "movie_end_fullscreen" : "movie_fullscreen"));
    resizeBtn->accessibilityLabel = isFullScreen ? "退出全屏" : "全屏";
    setWayOut(*view(), this, isFullScreen ? [this] { resizeBtnClicked(); } : std::function<void()>());
    isFullScreen ? enterFullScreen() : leaveFullScreen();
}

void ZQVideoPlayerViewController::enterFullScreen() {
    // The view has to leave parentView before it is presented, as it can have only one superview.
    // The paired calls tell the controller that it disappears in between.
    beginAppearanceTransition(false, false);
    view()->removeFromSuperview();
    endAppearanceTransition();
    parent->presentViewController(this, true);
}

void ZQVideoPlayerViewController::leaveFullScreen() {
    // The strong reference keeps the controller alive until the dismissal ends, when the view goes
    // back to its place unless the video was stopped meanwhile.
    dismissViewController(true, [self = Ref<ZQVideoPlayerViewController>(this)] {
        if (!self->finished) self->showInParentView();
    });
}

#include "moc_ZQVideoPlayerViewController.cpp"
