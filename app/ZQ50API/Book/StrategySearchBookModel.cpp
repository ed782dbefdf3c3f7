#include "app/ZQ50API/Book/StrategySearchBookModel.h"

#include "moc_StrategySearchBookModel.cpp"
