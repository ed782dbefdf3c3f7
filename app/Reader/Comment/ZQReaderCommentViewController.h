#pragma once

#include "app/Reader/Comment/ZQRatingBarView.h"
#include "app/Reader/Comment/ZQReaderCommentTextView.h"
#include "app/Services/Posting/BarDetailInfoBusiness.h"
#include "app/Services/Posting/BarPubishPostBusiness.h"
#include "app/Services/Posting/BarUpLoadImageBusiness.h"
#include "app/Services/Posting/PictureStore.h"
#include "platform/ui/UICollectionView.h"
#include "platform/ui/UIViewController.h"
#include "platform/ui/photos/UIImagePickerController.h"

// A panel over the page in which the reader comments on the book, with stars and pictures. The comment
// becomes a post in the book's bar; until then it is the draft of posts.
class ZQReaderCommentViewController : public UIViewController,
                                      public UITextViewDelegate,
                                      public UICollectionViewDataSource,
                                      public UIImagePickerControllerDelegate {
    Q_OBJECT
    FIELD(QString, objectID) // the book's
    FIELD(Ref<ZQReaderCommentTextView>, detailView)
    FIELD(Ref<UICollectionView>, collectionView)
    FIELD(Ref<ZQRatingBarView>, ratingBar)
    FIELD(Ref<NSLayoutConstraint>, panelBottom)
public:
    void showInView(UIView* page);

    Q_SLOT void close();
    Q_SLOT void takePhoto();
    Q_SLOT void pickPhotos();
    Q_SLOT void publish();

    void viewDidLoad() override;
    void viewWillDisappear(bool animated) override;

private:
    using Bar = Ref<BarDetailInfoModel>;

    void followKeyboard(const QVariantMap& change);
    void loadDraft();
    void saveDraft();
    void addImages(const QList<UIImage>& images);
    void showPictures();
    AsyncTask<> publishInBar(const AsyncTask<Bar>& lookup);
    void markForbiddenWords();
    void didPublish(const QString& barID, const BarPublishPostModel& post);

    void textViewDidChange(UITextView*) override;
    int numberOfItemsInSection(UICollectionView*, int) override { return int(store.pictures().size()); }
    Ref<UICollectionViewCell> cellForItem(UICollectionView*, const NSIndexPath& path) override;
    void imagePickerControllerDidFinishPicking(UIImagePickerController*, const UIImage& image) override;

    const Ref<BarDetailInfoBusiness> detailInfoBusiness = make<BarDetailInfoBusiness>();
    const Ref<BarPubishPostBusiness> publishBusiness = make<BarPubishPostBusiness>();
    const Ref<BarUpLoadImageBusiness> uploadImageBusiness = make<BarUpLoadImageBusiness>();
    AsyncTask<Bar> barLookup = AsyncTask<Bar>::cancelled();
    PictureStore store;
    QString draftTitle;    // of a post that was begun in a bar
    int unchosenStars = 0; // that the panel shows over a review of another book, which keeps its own
};
