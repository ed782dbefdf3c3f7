/*
 * Keeps one unpublished post for each user as a property list in the picture folder. The path
 * contains a digest of the current owner and is worked out at each use, so another user gets
 * another file. Saving first loads the former draft, since its rating may have to be carried over.
 */
#include "app/Services/Posting/PostDraft.h"

#include "app/Common/Owner.h"
#include "app/ZQFramework/Category/NSString/Digest.h"
#include "platform/core/Files.h"
#include "platform/core/PropertyList.h"

#include <QFile>

namespace {
QString postDraftPath() {
    const QString former = PictureStore::folder() + "/undoPost",
                  own = former + '-' + md5Digest(Owner::current());
    // The shared draft goes to whoever is the current user at the first use. QFile::rename doesn't
    // overwrite, so a draft already at `own` stays.
    if (QFile::exists(former)) QFile::rename(former, own); // earlier versions had one for the phone
    return own;
}
}

PostDraft PostDraft::load() {
    if (!QFile::exists(postDraftPath())) return {};
    const QVariantMap kept = PropertyList::readFile(postDraftPath()).toMap();
    return {.title = kept["postTitle"].toString(),
            .content = kept["postContent"].toString(),
            .pictures = PictureStore::unarchive(kept["postImages"].toList()),
            .ratedBook = kept["postRatedBook"].toString(),
            .stars = kept["postStars"].toInt()};
}

bool PostDraft::save() const {
    // A rating alone doesn't make a post: without title, text and pictures the file goes, and the
    // stars with it.
    if (title.isEmpty() && content.isEmpty() && pictures.isEmpty()) {
        QFile::remove(postDraftPath());
        return true;
    }
    // Whoever looks at the post from elsewhere has no stars for the book that it rates.
    const PostDraft former = load();
    // With 4 stars for book A on file, saving with 0 stars for B keeps A and its 4. Saving 0 stars
    // for A clears them, and 3 stars for B replace them.
    const PostDraft& rating = stars == 0 && ratedBook != former.ratedBook ? former : *this;
    const auto draft = PropertyList::write(QVariantMap{{"postTitle", title},
                                                       {"postContent", content},
                                                       {"postImages", PictureStore::archive(pictures)},
                                                       {"postRatedBook", rating.ratedBook},
                                                       {"postStars", rating.stars}});
    return draft && Files::writeWithoutWaiting(postDraftPath(), *draft); // somebody is typing
}
