/*
 * Connects the editing page with the stored draft and publishes it. Fields are bound to the draft,
 * so publish reads from there and not from the views. Publishing waits for the bar's ID, uploads
 * the pictures, and then sends the text with their addresses; a book's rating goes its own way
 * beside that. Success is announced to other pages, and the reward is told.
 */
#include "app/Shared/Posts/PostComposer.h"

#include "app/Common/Owner.h"
#include "app/Services/Posting/Arrivals.h"
#include "app/Services/Posting/Composing.h"
#include "app/Services/Posting/FormDraft.h"
#include "app/ZQ50API/Bar/BarNotification.h"
#include "app/ZQFramework/Category/NSAttributedString/Sensitive.h"
#include "app/ZQFramework/Category/NSString/Digest.h"
#include "platform/core/PropertyList.h"
#include "platform/ui/UITextView.h"
#include "platform/ui/UIViewController.h"

#include <QFile>
#include <QUrl>

namespace {
// Earlier versions kept it in a file beside its pictures.
void takeFormerPost(Draft& draft) {
    const QString path = PictureStore::folder() + "/undoPost-" + md5Digest(Owner::current());
    // A draft with content wins, and the file then stays until a time when the draft is empty.
    if (!draft.isEmpty() || !QFile::exists(path)) return;
    const QVariantMap former = PropertyList::readFile(path).toMap();
    draft.setValues({{"title", former["postTitle"]},
                     {"text", former["postContent"]},
                     {"ratedBook", former["postRatedBook"]},
                     {"stars", former["postStars"]}});
    PictureStore pictures;
    pictures.adopt(PictureStore::unarchive(former["postImages"].toList()));
    // Each picture is read into the draft before removeAll deletes the files it came from.
    for (const QVariant& picture : pictures.files())
        draft.addPicture(UIImage::imageWithContentsOfFile(picture.toUrl().toLocalFile()));
    pictures.removeAll();
    // Without this the same post would come back whenever the draft is empty.
    QFile::remove(path);
}

QString rewardOf(const BarPublishPostModel& post) {
    QStringList parts;
    // The amounts are strings; "0", an empty one or one that isn't a number converts to 0 and is
    // left out. Experience "5" and integral "0" give "经验+5".
    if (post.experience.toLongLong() != 0) parts << "经验+" + post.experience;
    if (post.integral.toLongLong() != 0) parts << "积分+" + post.integral;
    return parts.join("   ");
}
}

PostComposer::PostComposer(UIViewController* page) : draft(Draft::of(DraftKeys::post)), page(page) {
    takeFormerPost(*draft);
}

bool PostComposer::hasContent() const {
    return !(draft->pictures().isEmpty() && draft->text().isEmpty() && draft->value("title").isNull());
}

void PostComposer::write(UITextView& field, const QString& name) {
    draft->bind(field, name);
    // The field is the context of the connection, which ends with it, so the captured reference
    // isn't used after the field is gone.
    connect(publishBusiness.get(), &BarPubishPostBusiness::publishPostModelChanged, &field, [this, &field] {
        const QString words = publishBusiness->publishPostModel()->isIllegalWords;
        field.setText(field.text()); // without the marks of an earlier refusal
        field.setAttributedText(sensitiveWarningAttributeString(field.attributedText(), words));
    });
}

int PostComposer::starsFor(const QString& book) const {
    // The draft holds the stars of one book only; for a different book they are 0.
    return draft->value("ratedBook").toString() == book ? draft->value("stars").toInt() : 0;
}

void PostComposer::rate(const QString& book, int stars) {
    // An unchanged rating writes nothing. Nor do 0 stars for a book B while A's 4 are stored:
    // starsFor gives 0 for B, so A's rating stays.
    if (stars != starsFor(book)) draft->setValues({{"ratedBook", book}, {"stars", stars}});
}

AsyncTask<Ref<BarPublishPostModel>> PostComposer::publish(const AsyncTask<QString>& bar, const QString& book,
                                                          int stars) {
    using Publishing = AsyncTask<Ref<BarPublishPostModel>>;
    const QString text = draft->text(), title = draft->value("title").toString().trimmed();
    return sendFrom(page, draft, [&] {
        // The texts, the request's ID and the files are captured before the bar is known, so later
        // edits don't reach this post. The business objects are captured too and not this, so the
        // work doesn't depend on the composer staying alive.
        return bar.then(nullptr, [=, id = draft->requestId({title, text}), publish = publishBusiness,
                                  upload = uploadImageBusiness,
                                  files = draft->pictureFiles()](const QString& barID) {
            // The rating isn't chained to the post, so its failure doesn't stop the publishing; it
            // is only told at the end. Without a book a cancelled task takes its place.
            const AsyncTask<> rating =
                book.isEmpty() ? AsyncTask<>::cancelled() : publish->addStarCommentWithMediaId(book, stars);
            const Publishing post = upload->addressesOf(files).then(nullptr, [=](const QStringList& urls) {
                // The bar is part of the ID: "r" sent to the bars 7 and 8 gives "r-7" and "r-8",
                // two different requests.
                return publish->publishPostwithBarId(barID, title, text, urls, id + '-' + barID);
            });
            // No object is given as context, so closing the page doesn't keep the others from
            // hearing of the post.
            post.then(nullptr, [=](const Ref<BarPublishPostModel>& published) {
                announcePublishedPost(PublishPostSuccessNotification, barID, published->mediaDigestId, book);
            });
            keepWhile(publish, post).then(nullptr, [=](const Ref<BarPublishPostModel>& published) {
                tellSoon(rewardOf(*published));
                tellFailedRating(rating);
            });
            return post;
        });
    });
}

#include "moc_PostComposer.cpp"
