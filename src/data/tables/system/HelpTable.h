#pragma once
#include "core/ids.h"
#include "data/tables/BaseTable.h"
#include "data/tables/system/HelpProto.h"
#include "sdk/views/AskedBy.h"

namespace TableData {
// Lists the help pages, and opens them.
struct HelpTable : BaseTableList<HelpTable, HelpProto> {
    // Opens the page in a web view. Without such a page, a notice tells the player.
    static void ShowWebView(const Row* page, AskedBy askedBy = AskedBy::Game);

    static void ShowWebView(int32_t index, AskedBy askedBy = AskedBy::Game) { ShowWebView(Find(index), askedBy); }

    static void ShowWebView(UIHelpType uiType) { ShowWebView(static_cast<int32_t>(uiType)); }
};
} // namespace TableData
