/*
 * Loads the modules of the square and its hot posts, turning each answer into what a page can show
 * directly. Both loads follow the same path: filter or flatten the entries, publish them, then
 * raise emptyError if none are left. Entries come as plain ZQModel and are told apart by
 * qobject_cast.
 */
#include "app/BookBar/Square/BarSquareBusiness.h"

#include "app/Shared/Posts/PostRows.h"
#include "platform/core/Log.h"

namespace {
// Below its heading there would be nothing.
bool hasNothingToShow(const Ref<ZQModel>& entry) {
    // Bar modules with a higher template number are dropped even if they have bars: 6 with bars
    // stays, 7 goes.
    constexpr int lastTemplate = 6;
    if (const auto* tags = qobject_cast<TagContentModelWrap*>(entry.get()))
        return tags->tagContents.isEmpty();
    const auto* bars = qobject_cast<BarContentModelWrap*>(entry.get());
    // An entry that is neither tags nor bars gives a null pointer here and so is kept.
    return bars && (bars->module->templateNo > lastTemplate || bars->barContents.isEmpty());
}

CellViewModels hotPostRowsOf(ZQModel& entry) {
    // Any other kind of entry adds no rows, and the rest of the answer is still used.
    const auto* posts = qobject_cast<BarHotPostListModelWrap*>(&entry);
    if (!posts) {
        LogDebug("无内容ModuleModel");
        return {};
    }
    CellViewModels rows;
    for (const Ref<BarPostListModel>& post : posts->articleContent) {
        rows << postRow(post);
        // Marks each row with its module's name, so that the section it belongs to survives the
        // flattening into one list.
        rows.last()->sectionIdentifier = posts->module->moduleName;
    }
    return rows;
}

void logSquareFailure(const AsyncTask<>& load) {
    if (load.error()) LogDebug("吧广场错误信息-->%1", load.error());
}
}

AsyncTask<> BarSquareBusiness::loadSquare() {
    return askForContent(ZQ50API::fetchBookBarSquareContent())
        .then(this,
              [this](const Ref<BarSquareModel>& answer) {
                  QList<Ref<ZQModel>> modules = answer->dataArray;
                  // Filtered before it is published, so that listeners don't see a module with
                  // only a heading.
                  modules.removeIf(hasNothingToShow);
                  setSquareModels(modules);
                  // The empty list is published as well, so modules from an earlier load don't
                  // stay behind the error.
                  if (modules.isEmpty()) setError(emptyError());
              })
        .continueWithError(this, &logSquareFailure);
}

AsyncTask<> BarSquareBusiness::loadHotPosts() {
    return askForContent(ZQ50API::fetchBookBarSquareHotArticles())
        .then(this,
              [this](const Ref<BarHotPostWrap>& answer) {
                  CellViewModels rows;
                  for (const Ref<ZQModel>& entry : answer->dataArray)
                      rows << hotPostRowsOf(*entry);
                  setHotPostDataArray(rows);
                  if (rows.isEmpty()) setError(emptyError());
              })
        .continueWithError(this, &logSquareFailure);
}

#include "moc_BarSquareBusiness.cpp"
