/*
 * Holds the vote while it is written, from an empty form or a draft to the published post. The
 * form's rows are built around the models of the vote and its options, so the cells and this class
 * work on the same objects. Picture options and word options live in separate lists, and the type
 * of the vote picks the list that is shown, checked and sent. Publishing uploads the pictures
 * first if there are to be any, then sends the vote, and turns an answer with refused words into
 * an error.
 */
#include "app/BookBar/Vote/Create/CreateVoteBusiness.h"

#include "app/ZQ50API/Post/PostRecords.h"
#include "app/ZQFramework/Category/NSString/RemoveEmoji.h"
#include "app/ZQFramework/Network/Refusals.h"

namespace {
template <typename Model>
Ref<ZQ50TableViewCellViewModel> voteFormRow(const QString& identifier, const Model& model) {
    const auto row = ZQ50TableViewCellViewModel::modelWithReuseIdentifier(identifier, model);
    row->isStill = true; // taps are for its buttons and fields
    return row;
}

bool isWritten(const QString& text) { return !text.trimmed().isEmpty(); }

// Collects pointers so that the texts are changed in place. The options are read from vote.items,
// which therefore has to be set beforehand.
void removeHalfEmojis(VotePostModel& vote) {
    QList<QString*> texts{&vote.title, &vote.content};
    for (const Ref<BaseVoteOptionModel>& option : std::as_const(vote.items))
        texts << &option->title << &option->itemDesc;
    for (QString* text : texts)
        if (!text->isEmpty()) *text = removeHalfEmoji(*text);
}
}

bool CreateVoteBusiness::isImageVote() const { return votePostModel->type == BarPostListModel::ImageVote; }

// Three rows come before the options, which is what firstOptionRow stands for; the two have to
// change together. With two options, rows 0 to 2 are the head, 3 and 4 the options, 5 adds one, 6
// is blank and 7 to 9 are the settings.
void CreateVoteBusiness::showUserInterface() {
    CellViewModels rows;
    for (const char* name :
         {"CreateVotePostTitleCell", "CreateVotePostDescriptioinCell", "CreateVoteTypeSelectCell"})
        rows << voteFormRow(name, votePostModel);
    rows << optionRows() << voteFormRow("CreateVoteAddOptionCell", votePostModel)
         << voteFormRow("CreateVoteBlankCell", QVariant());
    for (const char* name :
         {"CreateVoteIsMutipleSelectionCell", "CreateVoteValidateDaysCell", "CreateVoteIsAnonymousCell"})
        rows << voteFormRow(name, votePostModel);
    setModel(QVariant::fromValue(rows));
}

CellViewModels CreateVoteBusiness::optionRows() const {
    CellViewModels rows;
    if (isImageVote())
        for (const auto& option : imageOptionsList)
            rows << voteFormRow("CreateVoteImageOptionCell", option);
    else
        for (const auto& option : wordOptionsList)
            rows << voteFormRow("CreateVoteWordOptionCell", option);
    return rows;
}

bool CreateVoteBusiness::addOption() {
    // The limit is for the kind that is shown, so the hidden list may hold ten more.
    if ((isImageVote() ? imageOptionsList.size() : wordOptionsList.size()) >= mostOptions) return false;
    if (isImageVote())
        imageOptionsList << make<ExternImageVoteOptionModel>();
    else
        wordOptionsList << make<BaseVoteOptionModel>();
    return true;
}

// Pictures are stored under the index of their option, so both lists must lose the same index or
// the later options would no longer match their pictures. Word options have no picture to remove.
// The index has to be valid.
void CreateVoteBusiness::removeOption(qsizetype index) {
    if (!isImageVote()) return wordOptionsList.removeAt(index);
    imageOptionsList.removeAt(index);
    saveImageBusiness->removeImageAtIndex(index);
}

bool CreateVoteBusiness::setPicture(const UIImage& image, qsizetype index) {
    const Ref<SaveImageModel> entry = saveImageBusiness->putIntoImage(image, index);
    // When the picture can't be written, the option stays as it was.
    if (entry) imageOptionsList[index]->setSaveImageModel(entry);
    return bool(entry);
}

// Looks at the options of both kinds, so text in the hidden list counts as well. It tests for
// emptiness without trimming: a single space is content here, while isWritten() takes it for
// nothing.
bool CreateVoteBusiness::hasContent() const {
    const auto isDescribed = [](const auto& option) { return !option->itemDesc.isEmpty(); };
    return !votePostModel->title.isEmpty() || !votePostModel->content.isEmpty() ||
           std::ranges::any_of(wordOptionsList, isDescribed) ||
           std::ranges::any_of(imageOptionsList, [&](const auto& option) {
               return isDescribed(option) || option->hasPicture();
           });
}

// The order is title, text, picture options, word options, and empty texts keep their place in the
// list.
QStringList CreateVoteBusiness::words() const {
    QStringList words{votePostModel->title, votePostModel->content};
    for (const auto& option : imageOptionsList)
        words << option->itemDesc;
    for (const auto& option : wordOptionsList)
        words << option->itemDesc;
    return words;
}

// The keys are those that takeDraft() reads. Both kinds of options are stored, so a restored vote
// can still be switched to the other kind. A changed type or number of days alone makes no draft,
// because hasContent() doesn't look at them.
QVariantMap CreateVoteBusiness::draft() const {
    if (!hasContent()) return {};
    const auto archived = [](const BaseVoteOptionModel& option, const Ref<SaveImageModel>& picture) {
        // An option without a picture stores an empty map, which takeDraft() reads as no picture.
        return QVariantMap{{"text", option.itemDesc},
                           {"picture", picture ? picture->archive() : QVariantMap()}};
    };
    QVariantList pictures, words;
    for (const auto& option : imageOptionsList)
        pictures << archived(*option, option->saveImageModel());
    for (const auto& option : wordOptionsList)
        words << archived(*option, nullptr);
    return {{"title", votePostModel->title},
            {"content", votePostModel->content},
            {"type", votePostModel->type},
            {"days", votePostModel->validateDays()},
            {"isAnonymous", votePostModel->isAnonymous},
            {"isMutableSelection", votePostModel->isMutableSelection},
            {"pictures", pictures},
            {"words", words}};
}

// Replaces the whole form. With an empty map, as the constructor passes it, the result is a
// picture vote of 7 days with empty title and text, both choices off, and two blank options of
// each kind, because blank holds two maps.
void CreateVoteBusiness::takeDraft(const QVariantMap& draft) {
    votePostModel->title = draft["title"].toString();
    votePostModel->content = draft["content"].toString();
    votePostModel->type = draft.value("type", BarPostListModel::ImageVote).toLongLong();
    votePostModel->setValidateDays(draft.value("days", 7).toLongLong());
    votePostModel->isAnonymous = draft["isAnonymous"].toLongLong();
    votePostModel->isMutableSelection = draft["isMutableSelection"].toBool();
    const QVariantList blank{QVariantMap(), QVariantMap()};
    imageOptionsList.clear();
    // The old pictures must go before the kept ones are adopted, since these take the same indexes
    // from 0 up.
    saveImageBusiness->forget();
    for (const QVariant& kept : draft.value("pictures", blank).toList()) {
        const auto option = make<ExternImageVoteOptionModel>();
        option->itemDesc = kept.toMap()["text"].toString();
        // The option is appended only afterwards, so the size of the list is the index it is about
        // to get: 0 for the first, 1 for the second.
        if (const QVariantMap picture = kept.toMap()["picture"].toMap(); !picture.isEmpty())
            option->setSaveImageModel(
                saveImageBusiness->adopt(SaveImageModel::unarchive(picture), imageOptionsList.size()));
        imageOptionsList << option;
    }
    wordOptionsList.clear();
    for (const QVariant& kept : draft.value("words", blank).toList()) {
        wordOptionsList << make<BaseVoteOptionModel>();
        wordOptionsList.last()->itemDesc = kept.toMap()["text"].toString();
    }
    // Comes last, as the rows are built around the options made above.
    showUserInterface();
}

QString CreateVoteBusiness::objection() const {
    return isImageVote() ? objectionToImageVote() : objectionToWordVote();
}

// The order of the checks matters, since the later ones count on at least two pictures. After
// that, the vote passes if each pictured option is described or the text is written. Three
// pictures with one description and no text give "选项描述不全不能发布！"; with no description at all, the
// title decides which message is shown.
QString CreateVoteBusiness::objectionToImageVote() const {
    const auto pictured =
        std::ranges::count_if(imageOptionsList, [](const auto& each) { return each->hasPicture(); });
    const auto described = std::ranges::count_if(
        imageOptionsList, [](const auto& each) { return each->hasPicture() && isWritten(each->itemDesc); });
    const bool lacksPicture = std::ranges::any_of(
        imageOptionsList, [](const auto& each) { return !each->hasPicture() && isWritten(each->itemDesc); });
    if (pictured == 0) return "请添加图片！";
    if (pictured == 1) return "请最少填写两个选项！";
    if (lacksPicture) return "请为有描述的选项添加图片！"; // it would be left out
    if (described == pictured || isWritten(votePostModel->content)) return {};
    if (described > 0) return "选项描述不全不能发布！";
    return isWritten(votePostModel->title) ? "请填写描述！" : "请输入贴子内容！";
}

QString CreateVoteBusiness::objectionToWordVote() const {
    const auto filled =
        std::ranges::count_if(wordOptionsList, [](const auto& each) { return isWritten(each->itemDesc); });
    // Two options with words are enough, even without title and text. With fewer, the message
    // depends on whether anything has been written at all.
    if (filled >= 2) return {};
    const bool isBegun = filled > 0 || isWritten(votePostModel->title) || isWritten(votePostModel->content);
    return isBegun ? "请最少填写两个选项！" : "请输入贴子内容！";
}

// The pictures' addresses are needed for the options, so a picture vote is sent only after the
// upload, while a word vote goes out at once. The request id is captured by value because the
// upload outlives this call.
AsyncTask<Ref<CreateVotePostRequest>> CreateVoteBusiness::publishVotePost(const QString& requestId) {
    if (!isImageVote()) return send(wordOptionsList, requestId);
    return saveImageBusiness->uploadImages().then(
        this, [=, this](Nothing) { return send(uploadedOptions(), requestId); });
}

// Leaves out the options without a picture and those whose picture has no address. The rest keep
// their order and are the form's own objects, so imageUrl is set on these too.
QList<Ref<BaseVoteOptionModel>> CreateVoteBusiness::uploadedOptions() {
    QList<Ref<BaseVoteOptionModel>> options;
    for (const Ref<ExternImageVoteOptionModel>& option : std::as_const(imageOptionsList)) {
        if (!option->hasPicture() || option->saveImageModel()->originUrl.isEmpty()) continue;
        option->imageUrl = option->saveImageModel()->originUrl;
        options << option;
    }
    return options;
}

AsyncTask<Ref<CreateVotePostRequest>> CreateVoteBusiness::send(const QList<Ref<BaseVoteOptionModel>>& items,
                                                               const QString& requestId) {
    using Outcome = AsyncTask<Ref<CreateVotePostRequest>>;
    votePostModel->items = items;
    // The items are shared with the form, so its texts lose their half emojis as well.
    removeHalfEmojis(*votePostModel);
    return ZQ50API::publishVoteArticleWithParameter(
               {{"param", votePostModel->toJSONString()}, {"requestId", requestId}})
        .then(this, [this](const Ref<CreateVotePostRequest>& answer) {
            // Refused words come in an ordinary answer. The words are marked in the models first,
            // and the error then keeps the caller from treating the vote as published.
            if (answer->isIllegalWords.isEmpty()) return Outcome::withValue(answer);
            configSensitiveForModelIfNeeded(answer->isIllegalWords);
            return Outcome::withError({URLError::domain, Refusal::IllegalWords, "内容含有敏感词"});
        });
}

void CreateVoteBusiness::configSensitiveForModelIfNeeded(const QString& words) {
    votePostModel->setSensitiveWord(words);
    for (const auto& option : std::as_const(wordOptionsList))
        option->setSensitiveWord(words);
    for (const auto& option : std::as_const(imageOptionsList))
        option->setSensitiveWord(words);
}

#include "moc_CreateVoteBusiness.cpp"
