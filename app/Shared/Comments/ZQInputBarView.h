#pragma once

#include "app/Shared/Comments/CommentDraft.h"
#include "app/ZQ50UI/Motion/ZQBubbleButton.h"
#include "app/ZQ50UI/Widgets/ZQTextView.h"
#include "app/ZQ50UI/Widgets/ZQXibView.h"
#include "platform/core/Command.h"

class ZQInPutBarPhotoView;

// The bar at the foot of a page with comments: the text and the pictures of the next one, which stand in its
// draft, and the buttons to share, praise and reward. It sends nothing itself, but runs its page's commands.
// It is as high as its text:
//     <ZQInputBarView outlet="inputView" left="0" right="0" bottom="0"/>
class ZQInputBarView : public ZQXibView, public UITextViewDelegate {
    Q_OBJECT
    FIELD(Ref<ZQTextView>, textView)
    FIELD(Ref<UILabel>, answeredLabel) // whom a text answers that hides the placeholder, or that it is sent
    FIELD(Ref<UIButton>, picButton)
    FIELD(Ref<NSLayoutConstraint>, picButtonWCons)
    FIELD(Ref<UIButton>, share)
    FIELD(Ref<ZQBubbleButton>, collect) // the heart
    FIELD(Ref<UIButton>, shang)
    FIELD(Ref<NSLayoutConstraint>, tralling) // the room for the reward button

public:
    static constexpr int longestComment = 200;

    ZQInputBarView();

    void setDraft(const Ref<CommentDraft>& shown);
    Ref<Command> sendCommand; // run by the return key when the text may be sent

    Ref<Command> collectCommand;
    Ref<Command> shareCommand;
    Ref<Command> shangCommand;

    bool bCollect() const { return isCollected; }
    void setBCollect(bool collected);
    void showAnimation(); // a heart rises
    void setBSupportReward(bool supported);
    void setSupportsSharing(bool supported);

    // Which buttons stand beside the text.
    void setShowNone(bool showsNone);
    void setOnlyShowPicBtn(bool onlyPictures);

    void showSensitiveWord(const QString& words); // joined by ";"

    int maxSelectedNum = 3;
    const PictureStore::Pictures& imageModels() const { return draft->comment->pictures(); }
    void addImages(const QList<UIImage>& images); // as the picker answers

    void layoutSubviews() override;

private:
    bool textViewShouldBeginEditing(UITextView*) override;
    void textViewDidEndEditing(UITextView*) override;
    bool textViewShouldChangeText(UITextView*, NSRange, const QString& replacement) override;
    void textViewDidChange(UITextView*) override;
    void send();
    void showDraft();

    Q_SLOT void pickPictures();
    Q_SLOT void collectTapped();
    Q_SLOT void shareTapped();
    Q_SLOT void rewardTapped();
    void showButtons(double roomForPictures, bool others);
    void layOutPictures();
    void layOutOthers();
    void showPictures();
    void placeStrip();

    Ref<CommentDraft> draft;
    Ref<ZQInPutBarPhotoView> photoView; // lies in the page's view
    bool isCollected = false;
    bool supportsReward = false;
    bool supportsSharing = true;
    double pictureButtonWidth = 30; // 0 without one
    bool showsOthers = true;        // than the picture button
};
