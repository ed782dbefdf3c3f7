/*
 * Fetches the names of the recommended tags and publishes them through tags, or a failure through
 * loadError. An empty answer changes neither: it only shows a message, so an observer of tags is
 * never given an empty list.
 */
#include "app/BookBar/Create/TagBusiness.h"

#include "app/ZQ50API/Bar/BarActions.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "platform/core/Log.h"

void TagBusiness::fetchTagList() {
    ask(ZQ50API::fetchTagList())
        .then(this,
              [this](const Ref<TagListModelWrap>& answer) {
                  QStringList names;
                  for (const Ref<TagListModel>& tag : answer->tagList)
                      names << tag->tagName;
                  if (!names.isEmpty()) return setTags(names);
                  ZQHUD::alertWithMessage("标签列表为空");
              })
        .continueWithError(this, [this](const AsyncTask<>& load) {
            if (!load.error()) return;
            LogDebug("获取标签列表失败 -- > %1", load.error());
            setLoadError(load.takeError());
        });
}

#include "moc_TagBusiness.cpp"
