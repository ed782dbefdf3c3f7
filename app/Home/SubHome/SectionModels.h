#pragma once

#include "app/ZQ50API/Feed/PageLayout.h"

// The models of the sub-home's rows that are no records of the server.

class SectionHeaderModel : public Object {
    Q_OBJECT
    FIELD(QString, headerImageName)
    FIELD(QString, headerTitle)
};

class SectionFooterModel : public Object {
    Q_OBJECT
    FIELD(QString, footerTitle)
    FIELD(Ref<SubData>, subSubData) // the column whose rest it leads to, if any
public:
    enum Target { BookLists, Channels, BarSquare, Activities };

    Target target = BookLists;
};

class FeaturedReview : public Object {
    Q_OBJECT
    FIELD(Ref<ArticleContent>, review)
    FIELD(Ref<BookInfo>, book) // may be missing
};
