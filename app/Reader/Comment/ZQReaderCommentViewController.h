/*
 * Declares the panel that holds one book's comment while it is written. Its owner sets objectID
 * and calls showInView; the slots then take the photos, publish or close.
 */
#pragma once

#include "app/Reader/Comment/ZQRatingBarView.h"
#include "app/Reader/Comment/ZQReaderCommentTextView.h"
#include "app/Services/Posting/BarDetailInfoBusiness.h"
#include "app/Shared/Posts/PostComposer.h"
#include "platform/ui/photos/UIImagePickerController.h"

// A panel over the page in which the reader comments on the book, with stars and pictures. The comment
// becomes a post in the book's bar.
class ZQReaderCommentViewController : public UIViewController,
                                      public UITextViewDelegate,
                                      public UIImagePickerControllerDelegate {
    Q_OBJECT
    FIELD(QString, objectID) // the book's
    FIELD(Ref<ZQReaderCommentTextView>, detailView)
    FIELD(Ref<UICollectionView>, collectionView)
    FIELD(Ref<ZQRatingBarView>, ratingBar)
    FIELD(Ref<NSLayoutConstraint>, panelBottom)
public:
    void showInView(UIView* page);

    // Fades the panel out and takes it off the page; the controller can be shown again later.
    Q_SLOT void close();
    Q_SLOT void takePhoto();
    // Needs a loaded view, since the strip is made in viewDidLoad.
    Q_SLOT void pickPhotos() { pictures->pick(); }
    Q_SLOT void publish();

    void viewDidLoad() override;

private:
    void followKeyboard(const QVariantMap& change);
    void showDraft();
    // Gives the bar's id, or a cancelled task after it has told the reader and closed the panel.
    AsyncTask<QString> findBar();

    void textViewDidChange(UITextView*) override;
    void imagePickerControllerDidFinishPicking(UIImagePickerController*, const UIImage& image) override;

    const Ref<BarDetailInfoBusiness> detailInfoBusiness = make<BarDetailInfoBusiness>();
    // Starts out cancelled, which findBar takes as a reason to look up anew.
    AsyncTask<Ref<BarDetailInfoModel>> barLookup = AsyncTask<Ref<BarDetailInfoModel>>::cancelled();
    // This and the strip below are null until viewDidLoad; both work on the same draft.
    Ref<PostComposer> composer;
    Ref<PictureStrip> pictures;
};
