#pragma once

class TView;
class baseMDIChild;
class zt5xbaseApp;

// Gives the window around a view its menus, keys, buttons, formatting bar and help topic, creates it, and hands the
// view the focus.
void SetUpViewFrame(zt5xbaseApp& app, baseMDIChild& child, TView& view);
