#pragma once

#include "app/BookBar/Vote/Create/SaveImageBusiness.h"
#include "app/ZQ50API/Post/Votes.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCellViewModel.h"

// The vote that is being created. It keeps the options of both kinds; its type says which are shown and sent.
class CreateVoteBusiness : public ZQBusiness {
    Q_OBJECT
public:
    static constexpr int firstOptionRow = 3;
    static constexpr int mostOptions = 10;

    CreateVoteBusiness() { takeDraft({}); }

    const Ref<VotePostModel> votePostModel = make<VotePostModel>();
    const Ref<SaveImageBusiness> saveImageBusiness = make<SaveImageBusiness>();
    QList<Ref<ExternImageVoteOptionModel>> imageOptionsList;
    QList<Ref<BaseVoteOptionModel>> wordOptionsList;

    CellViewModels optionRows() const;

    // Of the kind that is shown.
    bool addOption(); // false when there are as many as may be
    void removeOption(qsizetype index);
    bool setPicture(const UIImage& image, qsizetype index); // false when it can't be written

    bool hasContent() const;
    QStringList words() const;                // of the title, the text and all options
    QVariantMap draft() const;                // empty as long as nothing has been written
    void takeDraft(const QVariantMap& draft); // an empty one is a new vote
    QString objection() const;                // why it can't be published yet; empty when it can
    // When the server refuses words, the vote and all options get them as their sensitiveWord.
    AsyncTask<Ref<CreateVotePostRequest>> publishVotePost(const QString& requestId);

private:
    void showUserInterface(); // the model becomes all rows of the page
    bool isImageVote() const;
    QString objectionToImageVote() const;
    QString objectionToWordVote() const;
    QList<Ref<BaseVoteOptionModel>> uploadedOptions();
    AsyncTask<Ref<CreateVotePostRequest>> send(const QList<Ref<BaseVoteOptionModel>>& items,
                                               const QString& requestId);
    void configSensitiveForModelIfNeeded(const QString& words);
};
