#pragma once

#include "app/Discover/Article/DiscoverDetailBusiness.h"

class ArticleHeaderView;
class UIViewController;

// How an article was named to its page.
struct ArticleAddress {
    QString articleID;
    TargetSource::Kind articleType = TargetSource::None;
    QString channelID; // empty without one
};

// What a reader does with an article that has come, besides commenting and praising it. It tells the user
// what came of it.
class ArticleActions : public Object {
    Q_OBJECT
public:
    ArticleActions(UIViewController* page, const Ref<DiscoverDetailBusiness>& business,
                   const ArticleAddress& address);
    ~ArticleActions() override;

    void toggleCollected();
    void deleteDigest(); // after asking; the page then closes
    void shareChapter();
    void reward();
    void followOrUnfollow(const Ref<ArticleHeaderView>& header);

private:
    DigestDetail& article() const { return *business->article()->digestDetail; }
    void sendDeletion();

    UIViewController* page;
    const Ref<DiscoverDetailBusiness> business;
    const ArticleAddress address;
};
