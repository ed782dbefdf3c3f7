#pragma once

#include "app/Services/Posting/BarPubishPostBusiness.h"
#include "app/Services/Posting/BarUpLoadImageBusiness.h"
#include "app/Shared/Posts/PictureStrip.h"

class UITextView;
class UIViewController;

// Writes and publishes the one post that the user has begun, be it in a bar or over a book that is being
// read. Its text, title, stars and pictures stand in the draft.
class PostComposer : public Object {
    Q_OBJECT
public:
    explicit PostComposer(UIViewController* page);

    const Ref<Draft> draft;
    const Ref<BarPubishPostBusiness> publishBusiness = make<BarPubishPostBusiness>();
    static constexpr int mostPictures = 10;
    static constexpr int longestText = 5000;

    bool hasContent() const;                                     // beside the stars
    void write(UITextView& field, const QString& name = "text"); // which then also marks forbidden words

    // The stars are one book's: whoever looks at the text from another has none, and leaves them as they are.
    int starsFor(const QString& book) const;
    void rate(const QString& book, int stars);

    // Publishes it in the bar whose id comes, and gives the book the stars. The page shows that it waits, and
    // the outcome is told also when it has gone. Does nothing while it is on its way.
    AsyncTask<Ref<BarPublishPostModel>> publish(const AsyncTask<QString>& bar, const QString& book,
                                                int stars);

private:
    UIViewController* page;
    const Ref<BarUpLoadImageBusiness> uploadImageBusiness = make<BarUpLoadImageBusiness>();
};
