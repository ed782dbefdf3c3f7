#include "app/ZQ50API/Discover/ArticleRecords.h"

#include "moc_ArticleRecords.cpp"
