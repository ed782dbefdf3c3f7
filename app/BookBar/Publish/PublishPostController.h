#pragma once

#include "app/Services/Posting/BarPubishPostBusiness.h"
#include "app/Services/Posting/BarUpLoadImageBusiness.h"
#include "app/Services/Posting/PictureStore.h"
#include "app/ZQ50UI/Input/PlaceholderTextView.h"
#include "app/ZQ50UI/Labels/ZQ50RatingView.h"
#include "app/ZQFramework/Controller/ZQViewController.h"
#include "app/ZQFramework/Route/Scheme.h"
#include "platform/core/Command.h"
#include "platform/ui/UICollectionView.h"

// xib://PublishPostController: writes an ordinary post, and with an objectID rates that book. What is left
// unpublished is the draft, with which the page opens the next time.
class PublishPostController : public ZQViewController,
                              public Routable,
                              public UITextViewDelegate,
                              public UICollectionViewDataSource,
                              public UICollectionViewDelegate {
    Q_OBJECT
    FIELD(QString, barID)
    FIELD(QString, objectID)
    FIELD(AsyncTask<>, published) // the opener's
    FIELD(Ref<PlaceholderTextView>, titleTextView)
    FIELD(Ref<PlaceholderTextView>, contentTextView)
    FIELD(Ref<UIView>, starSuperView)
    FIELD(Ref<ZQ50RatingView>, starRatingView)
    FIELD(Ref<UILabel>, imageNumberLabel)
    FIELD(Ref<UICollectionView>, myCollectionView)
    FIELD(Ref<NSLayoutConstraint>, heightContraint) // of the room for the pictures, which the keyboard covers
public:
    ~PublishPostController() override { published.cancel(); } // nobody waits for what was given up
    Schemes schemes() const override;
    void buildData() override;
    void buildUI() override;
    void viewDidAppear(bool animated) override;
    void viewDidDisappear(bool animated) override;

    Q_SLOT void publish();
    Q_SLOT void goBack();
    Q_SLOT void smallAddImageAction();

private:
    int pictureCount() const { return int(store.pictures().size()); }
    bool hasContent() const;
    void loadDraft();
    bool saveDraft() const;
    void followKeyboard(double height, const QVariantMap& change);

    void addImages(const QList<UIImage>& images);
    void showPictures();
    void scrollToLastPicture(bool animated);

    AsyncTask<> send();
    void markForbiddenWords();
    void didPublish(const BarPublishPostModel& post);

    bool textViewShouldChangeText(UITextView* view, NSRange, const QString& replacement) override;
    void textViewDidChange(UITextView* view) override;
    int numberOfItemsInSection(UICollectionView*, int) override { return pictureCount() + 1; }
    Ref<UICollectionViewCell> cellForItem(UICollectionView*, const NSIndexPath& path) override;
    void didSelectItem(UICollectionView*, const NSIndexPath& path) override;

    const Ref<BarPubishPostBusiness> publishBusiness = make<BarPubishPostBusiness>();
    const Ref<BarUpLoadImageBusiness> uploadImageBusiness = make<BarUpLoadImageBusiness>();
    PictureStore store;
    bool hasAppeared = false;
    bool isPublished = false;
};
