#pragma once
// Whole tools and agendas as templates: archives of their files, from which a new tool is made in any meeting.

class MtgDocManager;
class TWindow;
struct tWAGNTOPIC0x01_tag;

// Loads and manages templates; `withSave` offers first to keep the current document as one.
bool ToolTemplates(TWindow* parent, MtgDocManager& manager, bool withSave);

// Makes a tool from a template for this topic, which then names it. True when it does.
bool AgnTemplates(TWindow* parent, tWAGNTOPIC0x01_tag& topic, MtgDocManager& manager);
