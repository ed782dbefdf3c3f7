#include "app/ZQ50API/Comment/CommentRecords.h"

#include "moc_CommentRecords.cpp"
