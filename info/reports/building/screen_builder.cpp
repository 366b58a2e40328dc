/*
 * Turns the steps of a report into screen elements and adds them to the current composite. Build
 * either gathers the items of a list into one pick list, or loads the steps in turn and adds a
 * screen for each that loads. LoadedScreen reads what the last load left in Loaded, so it has to
 * follow LoadInSubset.
 */
#include "info/reports/building/screen_builder.h"

#include "core/util/files/tool_files.h"
#include "info/datafiles/tools/text_substitution.h"
#include "info/workspace/documents/tool_set_doc.h"

ScreenBuilder::ScreenBuilder(ToolSetDoc& document) : CompositeBuilder(document)
{
    // Named with its class, as a virtual call from a constructor never reaches a derived override.
    // It sets LoadMask too, which the default of Kind does not.
    ScreenBuilder::SetScreenType(RptScreenDef::Definitions);
}

// Beside graphs a screen needs its statistics too, so that both are left out together.
void ScreenBuilder::SetScreenType(RptScreenDef kind)
{
    Kind = kind;
    LoadMask = kind == RptScreenDef::Definitions ? 0 : WithStats;
}

bool ScreenBuilder::IsMultiSegment() const
{
    return Tool == tool::List;
}

bool ScreenBuilder::IsCascade() const
{
    return Tool == tool::List && Kind == RptScreenDef::Definitions;
}

bool ScreenBuilder::IsItemSortedByCrit() const
{
    return Kind != RptScreenDef::Definitions && Builder::IsItemSortedByCrit();
}

bool ScreenBuilder::Build()
{
    if (Tool == tool::Roster || Steps.empty())
        return false;
    PrepareBuild();
    const ScreenStyles styles(Document, Options.Color);
    // A first step without an item leaves nothing to pick from, so such steps go through the loop
    // below.
    if (IsCascade() && Steps.front().ItemId != BuildDesc::None)
        return BuildItemPickList(styles);
    bool made = false;
    for (const BuildDesc& step : Steps) {
        if (LoadInSubset(step)) {
            CurrentComposite().Parts.push_back(LoadedScreen(styles));
            made = true;
        }
    }
    return made;
}

bool ScreenBuilder::BuildItemPickList(const ScreenStyles& styles)
{
    std::vector<tWSTEM0x01_tag> all;
    if (!Document.GetItemList(all) || all.empty())
        return false;
    tWDSPTITLE_tag title;
    Document.GetItemTitle(title);
    subVar(title);
    ItemsPicklistElement list{title.Text.Str(), {}, GetPickListIdStyle(), IsPickListUniform(), styles.List};
    // The steps set the order: an item named twice appears twice, and an id that the document
    // lacks adds nothing.
    for (const BuildDesc& step : Steps)
        for (const tWSTEM0x01_tag& item : all)
            if (item.Id == step.ItemId)
                subVar(item, list.Items.emplace_back());
    CurrentComposite().Parts.push_back(std::move(list));
    return true;
}

ScreenData ScreenBuilder::LoadedScreen(const ScreenStyles& styles) const
{
    if (Tool == tool::Agenda) {
        AgendaTopicElement topic{Loaded.Topic, Loaded.TopicNote, Loaded.TopicSettings, styles.Topic};
        subVar(topic.Topic);
        return topic;
    }
    // In a cascade Build comes here just when its first step names no item, hence no stem.
    if (Tool == tool::List)
        return styles.Question(IsCascade() ? nullptr : &Loaded.Stem, Loaded.Criterion, Loaded.Criterion.Prompt);
    const tWQUESTION0x01_tag& question = Tool == tool::Group ? Loaded.Group : Loaded.Question;
    return styles.Question(ShownItem(question.Stem, question.Choice, Tool), question.Choice, question.Prompt);
}
