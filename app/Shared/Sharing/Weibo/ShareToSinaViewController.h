#pragma once

#include "app/ZQFramework/Controller/ZQViewController.h"
#include "platform/ui/UIButton.h"
#include "platform/ui/UITextView.h"
#include "platform/ui/photos/PhotoBrowser.h"

// sb://Discover/ShareToSinaViewController: the text of a share to Weibo, to be edited before it is posted.
class ShareToSinaViewController : public ZQViewController, public PhotoBrowserDelegate {
    Q_OBJECT
    FIELD(QString, text)
    FIELD(bool, bGenerateLongWeibo) // set from the start, it can be switched

    FIELD(Ref<UITextView>, textView)
    FIELD(Ref<UILabel>, textCount)
    FIELD(Ref<UIButton>, generateLongWeibo)
    FIELD(Ref<UIView>, coverView)
    FIELD(Ref<UIImageView>, bookCoverImageView)
    FIELD(Ref<UILabel>, subTitleLabel)
    FIELD(Ref<UILabel>, subDescriptionLabel)
    FIELD(Ref<NSLayoutConstraint>, scrollviewBottomConstraint)
public:
    struct Draft {
        QString text;
        bool isLongPicture = false;
    };
    AsyncTask<Draft> written; // ends when it is to be posted

    // The preview of a passage.
    bool isHasCoverView = false;
    QString coverImageStr;
    UIImage coverImage; // for want of an address
    QString subTitle;
    QString subDescription;
    AsyncTask<UIImage> imageTask;

    void buildUI() override;
    void viewDidAppear(bool animated) override;
    void viewWillDisappear(bool animated) override;
    UIImage photoBrowserPlaceholderImage(PhotoBrowser*, int) override { return imageTask.result(); }
    QString photoBrowserHighQualityImageURL(PhotoBrowser*, int) override { return {}; }

    Q_SLOT void send();
    Q_SLOT void toggleLongWeibo();
    Q_SLOT void showPhotoBrowserViewController();

private:
    void showText();
    void showPreview();
    void showCount();
    void makeRoomForKeyboard(double height);
    void goBack();
};
