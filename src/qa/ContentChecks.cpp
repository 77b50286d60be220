#include "qa/ContentChecks.h"

#include "app/scenes/LoadManager.h"
#include "core/ids/tables.h"
#include "core/text/Format.h"
#include "data/tables/fighters/CharacterTable.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/system/SystemInternal.h"

REGISTER(TestCheckThumbnail);
REGISTER(TestTable);

void TestCheckThumbnail::OnStarted()
{
    for (std::string* path : {&THUMBNAIL_ALPHA_FMT, &THUMBNAIL_RGB_FMT, &BATTLECARD_ALPHA})
        path->insert(0, engine::internal::StartOptions().content);
    m_bCheaking = false;
    LoadManager::Instance()->LoadTableByName("CharacterTable", false);
    LoadManager::Instance()->LoadTableByName("BattleCardTable", false);
}

void TestCheckThumbnail::OnClickChecking()
{
    if (!m_bCheaking)
        StartRoutine(CheckThumbnail());
}

Routine TestCheckThumbnail::CheckThumbnail()
{
    m_bCheaking = true;
    for (const CharacterProto& fighter : TableData::CharacterTable::Iter()) {
        std::string missing;
        const auto check = [&](std::string_view pattern, std::string_view name, std::string_view label) {
            if (!Files::Exists(core::FormatInvariant(pattern, name)))
                missing += label;
        };
        check(THUMBNAIL_RGB_FMT, fighter.thumbnailBig, "Big_RGB ");
        check(THUMBNAIL_RGB_FMT, fighter.thumbnailSmall, "Small_RGB ");
        check(THUMBNAIL_ALPHA_FMT, fighter.thumbnailBig, "Big_Alpha ");
        check(THUMBNAIL_ALPHA_FMT, fighter.thumbnailSmall, "Small_Alpha ");
        if (!missing.empty())
            Log::Warning("CharacterIndex = {} MissingThumbnails => {}", fighter.index(), missing);
        co_await NextFrame();
    }
    if (!Files::Exists(BATTLECARD_ALPHA))
        Log::Warning("{} is missing", BATTLECARD_ALPHA);
    m_bCheaking = false;
}

void TestTable::OnStarted()
{
    LoadManager::Instance()->AddLoadAsset(eDataTable::ModeTable);
    LoadManager::Instance()->AssetLoadStart();
}
