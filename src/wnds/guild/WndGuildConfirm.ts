// Asks before a member gets another job, is removed, or leaves.
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { E_Timer } from '../../api/timer/E_Timer';
import { escapeText } from '../../engine';
import { E_GuildJob } from '../../shared/enums';
import { GuildConstant } from '../../shared/server_data/SDConstant';
import { SDGuild } from '../../shared/server_data/SDGuild';
import { fill } from '../kit/fill';
import { nameOf } from '../kit/person';
import { restBox } from '../kit/restBox';
import { GUILD_JOBS } from '../utils/GameDescUtils';
import { seenMarks } from '../utils/seenMarks';
import { GuildBase, type GuildMember } from './GuildBase';
import { E_GuildConfirmType } from './GuildEnum';
import { GuildWnd } from './GuildWnd';

const { MemberAppointment, KickOutMember, QuitGuild } = E_GuildConfirmType;
const { President, VicePresident, Officer, Member } = E_GuildJob;

/** The job comes with an appointment. */
type Answer = (isSure: boolean, job?: E_GuildJob) => unknown;

/**
 * One layout serves three questions: the kind decides which box shows and how the callback is
 * called. The window itself changes nothing in the guild; it passes the answer on and closes.
 */
export class WndGuildConfirm extends GuildWnd {
  /**
   * The job marked at present. offerJobs starts it with the member's own job, so confirming
   * without a choice returns that one.
   */
  private job = 0;

  override init(kind: E_GuildConfirmType, params: { target?: GuildMember; playerName?: string } | null, cb: Answer): void {
    this.loadUIPrefab('ui/guild/guild_confirm', () => {
      fill(this, {
        title: kind === MemberAppointment ? '成员任免' : '提示',
        appoint_box: kind === MemberAppointment,
        kick_box: kind === KickOutMember,
        quit_box: kind === QuitGuild,
      });
      // The target is needed for the list of jobs, playerName for the question about a removal;
      // leaving uses neither.
      if (params?.target) this.offerJobs(params.target);
      if (kind === QuitGuild) {
        const hours = GuildConstant.ReJoinTimeLimit / E_Timer.Hour;
        const { memberCount, myJob } = GuildBase.curGuildBaseInfo ?? {};
        const note = `退出俱乐部后保留俱乐部贡献值，需要${hours}小时后才能重新加入俱乐部。`;
        // The last member is checked first: a president who is alone dissolves the guild, and
        // nobody takes over from him.
        const effect = memberCount === 1 ? '你是最后一名成员，俱乐部将随之解散。' : myJob === President ? '会长将由其他成员接任。' : '';
        fill(this, { quit_note: effect + note });
      }
      // Both buttons call back, cancel with false. The window closes without waiting for what the
      // callback starts.
      const answer = (isSure: boolean) => (): void => {
        if (kind === MemberAppointment) cb(isSure, this.job);
        else cb(isSure);
        this.close();
      };
      fill(this, { btn_cancel: answer(false), btn_confirm: answer(true) });
      if (kind === KickOutMember) this.showRemoval(params?.playerName ?? '');
    });
  }

  /** Jobs that the player cannot give, or whose posts are taken, are grey. */
  private offerJobs({ playerInfo, memberInfo }: GuildMember): void {
    // Without guild info the player counts as a plain Member with exp 0.
    const { exp = 0, myJob = Member } = GuildBase.curGuildBaseInfo ?? {};
    const members = GuildBase.curMemberList.map((member) => member.memberInfo);
    this.job = memberInfo.job;
    fill(this, { member_name: nameOf(playerInfo) });
    const draw = (): void => {
      for (const job of [President, VicePresident, Officer, Member]) {
        const node = this.need(`job_${job}`);
        const posts = SDGuild.getPosts(exp, job);
        const held = members.filter((member) => member.job === job).length;
        // Two posts with two holders leave none free, as 2 < 2 is false, even if the player's rank
        // allows the appointment.
        const canChoose = SDGuild.canAppoint(myJob, memberInfo.job, job) && held < posts;
        // The member's present job stays clickable although its posts may be full, so that the
        // player can return to it after trying another.
        node.gray = !canChoose && job !== memberInfo.job;
        const choose = (): void => {
          this.job = job;
          // Draws all four again, which also takes the mark off the job chosen before.
          draw();
        };
        fill(node, {
          text: posts < Infinity ? `${GUILD_JOBS[job]}(${held}/${posts})` : GUILD_JOBS[job],
          selected: job === this.job,
          '': () => !node.gray && choose(),
        });
      }
    };
    draw();
  }

  private showRemoval(playerName: string): void {
    // The name goes into text with markup, so it is escaped; otherwise a "<" in it could be read
    // as a tag.
    fill(this, { question: `<color=#512811>是否确定要将成员<color=#e9653c>${escapeText(playerName)}</c>踢出联盟?</color>` });
    restBox(NodeUtils.need(this, 'check_box'), seenMarks.removeMember, this.need('btn_confirm'));
  }
}
