#pragma once

#include "app/Shared/Posts/BasePostController.h"

// code://PostContentController: a post of any kind. It embeds the page for that kind, which it asks the
// server for unless it is told, and hands its parameters on (see BasePostController).
class PostContentController : public ZQViewController, public Routable {
    Q_OBJECT
    FIELD(qint64, mediaDigestID)

    FIELD(quint64, votePostType) // a BarPostListModel::Kind
    FIELD(quint64, comeFromWhere)
public:
    Schemes schemes() const override;
    void viewDidLoad() override;

private:
    void pushToThePostController(const Ref<BarPostListModel>& loaded = nullptr);
    void learnKind();
    void correctKind();

    const Ref<PostDetailBusiness> postDetailBusiness = make<PostDetailBusiness>();
    Ref<BasePostController> page;
};
