// All features, a line each. What a feature brings without being asked stands in its `feature.ts`.
import './game/feature'; // start-up, login, connection
import './sdk/feature'; // platforms, payments, advertisements
import './wnds/accredit/feature'; // heroes who work in halls and shops
import './wnds/back_pack/feature'; // belongings, and packs to open
import './wnds/activity/feature'; // limited events, sign-in, lottery, privileges
import './wnds/battle/arena/feature'; // duels for a rank
import './wnds/battle/feature'; // the fight itself, in all modes
import './wnds/battle/royale/feature'; // many players, one is left
import './wnds/big_star/feature'; // meetings with stars
import './wnds/business/feature'; // mansion and halls: customers, devices, income
import './wnds/business/scenery/feature'; // weather and night around the mansion
import './wnds/campaign/feature'; // stages, the idle battle, the hall of all modes
import './wnds/chat/feature'; // talk in the world, in clubs and with friends
import './wnds/click_gold/feature'; // the golden touch: some minutes of income at once
import './wnds/com/feature'; // dialogs and rewards, which many open
import './wnds/customer/feature'; // the collection of customers, and closeness to them
import './wnds/dominator/feature'; // one strong boss, rewards by damage
import './wnds/dungeon/feature'; // the tower and invasions
import './wnds/env/feature'; // date, weather and mood of the game world
import './wnds/events/feature'; // cases that customers bring
import './wnds/draw_card/feature'; // heroes and weapons by chance
import './wnds/friend/feature'; // friends and their gifts
import './wnds/function/feature'; // what opens next, and where income comes from
import './wnds/game_main/reward/feature'; // rewards for time in the game
import './wnds/game_strategy/feature'; // the guide to the game
import './wnds/guild/feature'; // clubs
import './wnds/hero/feature'; // heroes: levels, stars, equipment, teams
import './wnds/login/feature'; // from the login screen into the game
import './wnds/mail/feature'; // letters
import './wnds/mansion_skin/feature'; // looks of the mansion
import './wnds/message/feature'; // short messages of heroes and customers
import './wnds/monopoly/feature'; // the board with the dice
import './wnds/new_guide/scripts/feature'; // the tutorial
import './wnds/player/feature'; // the player's character: levels, talents, weapons, looks
import './wnds/plot/feature'; // stories and wishes
import './wnds/rank/feature'; // rankings
import './wnds/setting/feature'; // settings, name, portrait
import './wnds/street/feature'; // shops, strolls, jobs for heroes
import './wnds/street/small_game/feature'; // the small games of the halls
import './wnds/store/feature'; // shops for diamonds and money, passes
import './wnds/task/feature'; // quests
import './wnds/time_space_relics/feature'; // relics: equipment for heroes
import './wnds/training/feature'; // special training of customers
import './wnds/treasure_box/feature'; // chests
import './wnds/utils/feature'; // icons, jumps, pop-ups in turn
import './wnds/utils/red_point/feature'; // red marks
import './wnds/vip/feature'; // VIP levels
import './wnds/wechat/feature'; // rewards of the mini-game platform
