#pragma once

#include "app/Services/Posting/BarUpLoadImageBusiness.h"
#include "app/Services/Posting/PictureStore.h"
#include "app/ZQ50API/Post/VotePostModel.h"

// An image option whose picture lies on the phone.
class ExternImageVoteOptionModel : public ImageVoteOptionModel {
    Q_OBJECT
    Q_CLASSINFO("saveImageModel", "-")
    OBSERVED(Ref<SaveImageModel>, saveImageModel, setSaveImageModel)

public:
    bool hasPicture() const { return saveImageModel() && !saveImageModel()->localFileUrl().isEmpty(); }
};

// The pictures of a new vote, one entry for each place among its options. Their files belong to its draft.
class SaveImageBusiness : public ZQBusiness {
    Q_OBJECT
public:
    const PictureStore::Pictures& saveImageList() const { return entries; } // places before may be empty ones
    Ref<SaveImageModel> putIntoImage(const UIImage& image, qsizetype index); // null when it can't be written
    Ref<SaveImageModel> adopt(const Ref<SaveImageModel>& kept,
                              qsizetype index); // null when its file has gone
    void removeImageAtIndex(qsizetype index);   // those behind it move up
    void forget();                              // all of them; their files stay

    // Those that the server doesn't have yet; each gets its address as originUrl.
    AsyncTask<> uploadImages();

private:
    Ref<SaveImageModel> putLastInto(qsizetype index); // of the store
    void removeFileOf(const Ref<SaveImageModel>& entry);

    const Ref<BarUpLoadImageBusiness> uploadImageBusiness = make<BarUpLoadImageBusiness>();
    PictureStore store;
    PictureStore::Pictures entries;
};
