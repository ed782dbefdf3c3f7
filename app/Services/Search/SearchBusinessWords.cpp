/*
 * Fills the two word tables of a search, hot words under the user's own history and suggestions
 * for a keyword. Both requests go out under one topic and end in a published property. The history
 * is local, so it is published before the hot words are asked for and read once more when their
 * answer comes.
 */
#include "app/Services/Search/SaveSearchRecord.h"
#include "app/Services/Search/SearchBusiness.h"
#include "app/Services/Search/SearchKinds.h"
#include "app/Services/Search/SearchRows.h"
#include "app/ZQ50API/Search/SearchActions.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Network/RawAnswer.h"
#include "platform/core/Log.h"

#include <QJsonDocument>

namespace {
const QString wordsTopic = "words"; // hot words and suggestions fill the same table

// The last row may hold a single word: five words give rows from 0, 2 and 4, with two, two and
// one, since mid() stops at the end of the list.
CellViewModels rowsOfTwoWords(const QString& cell, const QStringList& words, const QString& section) {
    CellViewModels rows;
    for (qsizetype first = 0; first < words.size(); first += 2)
        rows << SearchRows::row(cell, QStringList(words.mid(first, 2)), 45, section);
    return rows;
}

// The block is JSON text inside the answer, so it is parsed separately. A missing or broken one
// ends as an empty string and gives no words; "a;;;;b" gives a and b.
QStringList hotWordsIn(const RawAnswer& answer) {
    const QJsonDocument block = QJsonDocument::fromJson(answer.data["block"].toString().toUtf8());
    return block["wordList"].toString().split(";;", Qt::SkipEmptyParts);
}
}

// Without saved words there is no row for clearing either, so an empty list tells fetchHotWords()
// that there is no history.
CellViewModels SearchBusiness::fetchLocalSearchRecord() {
    const QString section = "搜索历史";
    CellViewModels rows = rowsOfTwoWords("RecordCell", SaveSearchRecord::getSavedSearchRecord(), section);
    if (!rows.isEmpty()) rows << SearchRows::row("ClearRecordCell", "清除历史记录", 40, section);
    return rows;
}

void SearchBusiness::handleHotWordArray(const QStringList& words, const CellViewModels& localRecord) {
    setHotWords(localRecord + rowsOfTwoWords("HotWordCell", words, "搜索热词"));
}

void SearchBusiness::fetchHotWords() {
    // This also drops the hot words of an earlier fetch; if the request fails, the history stays
    // on screen.
    handleHotWordArray({}, fetchLocalSearchRecord());
    ask(ZQ50API::fetchHotWords(), wordsTopic).continueWith(this, [this](const auto& request) {
        if (request.isCancelled()) return;
        // The saved words may have changed while the request was under way.
        const CellViewModels history = fetchLocalSearchRecord();
        if (request.error()) {
            LogInfo("获取热词失败");
            if (history.isEmpty()) setError(request.takeError());
            return;
        }
        const RawAnswer answer(request.result());
        if (answer.isAccepted()) return handleHotWordArray(hotWordsIn(answer), history);
        if (!answer.message.isEmpty()) ZQHUD::alertWithMessage(answer.message);
    });
}

// Kinds without a case of their own, such as e-books and bars, share index 1.
int SearchBusiness::convertSearchTypeToServerTypeIndex(int searchType) {
    switch (searchType) {
    case SearchKind::PaperBooks:
        return 5;
    case SearchKind::Channels:
        return 2;
    case SearchKind::Articles:
        return 3;
    default:
        return 1;
    }
}

void SearchBusiness::fetchSuggestWordsWithKeyWord(const QString& keyword, int searchType) {
    const int type = convertSearchTypeToServerTypeIndex(searchType);
    ask(ZQ50API::fetchSuggestWordsWithKeyWord(keyword, type), wordsTopic)
        .then(this, [=, this](const Ref<SearchSugRequest>& answer) {
            QList<Ref<SearchSugs>> words = answer->sugs;
            // Taken out before the keyword is put first, so that it shows once: "ab" with the
            // suggestions "abc" and "ab" gives "ab", "abc". Without suggestions the keyword is
            // still a row.
            words.removeIf([&](const Ref<SearchSugs>& word) { return word->sug == keyword; });
            words.prepend(make<SearchSugs>());
            words.first()->sug = keyword;
            setSugsArray(SearchRows::rows("SearchSugsCell", words, 40, {}));
        });
}
