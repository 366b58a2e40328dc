#pragma once
// What the core library offers to the others.

#include "core/util/binary_file.h"
#include "core/util/child_process.h"
#include "core/util/compare_labels.h"
#include "core/util/dates.h"
#include "core/util/file_filter.h"
#include "core/util/file_lists.h"
#include "core/util/file_manager.h"
#include "core/util/files.h"
#include "core/util/help_names.h"
#include "core/util/names.h"
#include "core/util/open_meeting.h"
#include "core/util/screen_colors.h"
#include "core/util/strings.h"
#include "core/util/text_file.h"
#include "core/util/tool_files.h"
