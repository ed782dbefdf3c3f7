#pragma once

#include "app/BookBar/Post/NewBasePostController.h"
#include "app/Services/Posting/PostDetailBusiness.h"
#include "app/ZQFramework/Route/Scheme.h"

// sb://CommentSystem/NewPostDetailController: an ordinary post, as its bar's page opens it.
class NewPostDetailController : public NewBasePostController, public Routable {
    Q_OBJECT
public:
    Schemes schemes() const override;
    void buildData() override;
    void loadData(const QVariant& cursor) override;

private:
    void showPost(const Ref<BarPostListModel>& loaded);
    Ref<Deeds> deeds() const override { return post ? post->deeds : nullptr; }

    Ref<BarPostListModel> post; // null until it has come
    const Ref<PostDetailBusiness> postDetailBusiness = make<PostDetailBusiness>();
};
